#pragma once

// Groups of packs that are mounted only when every member is installed.

#include <functional>
#include <memory>

#include "content/catalogue/ContentCatalogPack.h"
#include "engine/base/OrderedMap.h"

namespace Veskar::Framework::Content {

/// As it is configured: by requests.
struct VirtualPackBatch {
    std::string Name;
    std::vector<std::string> Filters;
};

/// With the requests turned into the names of packs.
struct PackBatch {
    std::string Name;
    std::vector<std::string> Packs;
};

class PackBatchState {
public:
    using PackAction = std::function<void(const ContentCatalogPack&)>;

    PackBatchState(const PackBatch& batch, PackAction handOver, PackAction takeBack);

    bool Contains(std::string_view packName) const { return _pendingPacks.contains(packName); }
    /// For a member. With a path it fills its slot, and the last to do so hands all over. Without one it leaves its
    /// slot, and the others are taken back.
    void Update(const std::shared_ptr<const ContentCatalogPack>& pack);

private:
    void SetAddedToCatalog(bool added);

    std::string _name;
    PackAction _handOver;
    PackAction _takeBack;
    OrderedMap<std::string, std::shared_ptr<const ContentCatalogPack>> _pendingPacks;  // null: not installed
    bool _addedToCatalog = false;
};

}  // namespace Veskar::Framework::Content
