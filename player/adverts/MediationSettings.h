#pragma once

#include "engine/assets/Asset.h"
#include "player/adverts/VendorIdsSettings.h"

namespace Veskar::Core::AdService {

/// The makers' app keys for the advert network. The game ships without this asset: whoever publishes a build adds it.
struct MediationSettings : Asset {
    static constexpr const char* ResourcePath = "VeskarPlugins/MediationConfig";

    VendorIdsSettings mediationIds;
    ORVANE_MEMBERS(MediationSettings, (Asset), mediationIds)
};

}  // namespace Veskar::Core::AdService
