#pragma once

#include <optional>
#include <string>

#include "services/buildmanager/BuildData.h"

namespace Veskar::Core::AdService {

/// One id for each store that has adverts.
struct VendorIdsSettings {
    /// None for any other store.
    std::optional<std::string> IdFor(BuildManager::StoreVendor store) const {
        using enum BuildManager::StoreVendor;
        if (store == Apple) return appleId;
        if (store == GooglePlay) return gpId;
        if (store == Amazon) return amazonId;
        return std::nullopt;
    }

    std::string gpId;
    std::string amazonId;
    std::string appleId;
    ORVANE_MEMBERS(VendorIdsSettings, (), gpId, amazonId, appleId)
};

}  // namespace Veskar::Core::AdService
