#pragma once

#include <vector>

#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Services::Pooling {

/// Hands out the item that came back last, turned and as large as it was made, whatever its lives have done to it. It
/// asks to be grown when it runs dry.
class Pool : public IPool {
public:
    bool ShouldBeExpanded() const override;
    void Grow(std::span<IPoolItem* const> items) override;
    void ReturnToPool(IPoolItem& item) override;
    IPoolItem* GetItem() override;
    int GetPoolSize() const override { return static_cast<int>(_poolItems.size()); }

protected:
    struct Place {
        Ref<IPoolItem> Item;  // may be gone: a shot that rides on a trooper goes with him
        bool LiesFree = true;
        Quaternion Rotation;  // these two are as they were when it was made
        Vector3 Scale;

        IPoolItem* Usable() const { return Item && !Item->ItemObject().IsDestroyed() ? Item.Get() : nullptr; }
    };

    std::vector<Place> _poolItems;

private:
    void PrefetchNext() const;
    IPoolItem& HandOut(const Place& place);

    std::vector<int> _freeItems;
};

/// Never asks to be grown: when it runs dry, it takes its last item back from whoever has it.
class StealPool : public Pool {
public:
    bool ShouldBeExpanded() const override { return false; }
    IPoolItem* GetItem() override;
};

}  // namespace Veskar::Mirel::Services::Pooling
