#pragma once

#include <functional>
#include <vector>

#include "engine/base/Casts.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Services::Pooling {

struct IPoolItemBuilder {
    virtual ~IPoolItemBuilder() = default;
    /// Null when no item can be made of this definition.
    virtual IPoolItem* Build(IPoolData* data) = 0;
};

/// A table of who builds which kind of item; the first row that fits wins. Whoever sets up a scene fills it:
///
///     items.ForExactly<EnemyData>([&](EnemyData& data) { return enemyBuilder.Build(data); });
class PoolItemBuilder : public IPoolItemBuilder {
public:
    /// For a class or interface and all that derives from it.
    template <class Data, class Builder>
    void For(Builder build) {
        Add<Data>([](IPoolData* data) { return As<Data>(data) != nullptr; }, std::move(build));
    }

    template <class Data, class Builder>
    void ForExactly(Builder build) {
        Add<Data>([](IPoolData* data) { return IsExactly<Data>(data); }, std::move(build));
    }

    IPoolItem* Build(IPoolData* data) override {
        for (const Row& row : _rows)
            if (row.Fits(data)) return row.Build(data);
        return nullptr;
    }

private:
    struct Row {
        bool (*Fits)(IPoolData*);
        std::function<IPoolItem*(IPoolData*)> Build;
    };

    template <class Data, class Builder>
    void Add(bool (*fits)(IPoolData*), Builder build) {
        _rows.push_back({fits, [build](IPoolData* data) -> IPoolItem* { return build(*As<Data>(data)); }});
    }

    std::vector<Row> _rows;
};

}  // namespace Veskar::Mirel::Services::Pooling
