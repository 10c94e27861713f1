#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::Core::Analytics {

/// The makers' keys for the attribution service. The game ships without this asset: whoever publishes a build adds it.
struct AppsFlyerSettings : Asset {
    static constexpr const char* ResourcePath = "VeskarPlugins/AppsFlyerSettings";
    static constexpr bool IsDebug = false;

    /// Each is empty for a platform that has none.
    std::string DevKey(BuildManager::Platform platform, BuildManager::StoreVendor store) const;
    std::string Id(BuildManager::Platform platform) const;

    std::string androidDevKey;  // for Google Play
    std::string amazonDevKey;   // for every other Android store
    std::string webGlDevKey;
    std::string iosDevKey;
    std::string testIOSStoreId;
    std::string productionIOSStoreId;
    bool enableSkanPostback = false;

    ORVANE_MEMBERS(AppsFlyerSettings, (Asset), androidDevKey, amazonDevKey, webGlDevKey, iosDevKey, testIOSStoreId,
                   productionIOSStoreId, enableSkanPostback)
};

}  // namespace Veskar::Core::Analytics
