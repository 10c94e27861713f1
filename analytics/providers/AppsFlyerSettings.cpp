/*
 * Picks from the settings asset the key or store id that fits a build.
 */
#include "analytics/providers/AppsFlyerSettings.h"

namespace Veskar::Core::Analytics {

using BuildManager::Platform;
using BuildManager::StoreVendor;

std::string AppsFlyerSettings::DevKey(Platform platform, StoreVendor store) const {
    switch (platform) {
        case Platform::IOS: return iosDevKey;
        case Platform::WebGL: return webGlDevKey;
        case Platform::Android: return store == StoreVendor::GooglePlay ? androidDevKey : amazonDevKey;
        // A platform not named above gets an empty text, so a new one needs its own case and
        // field.
        default: return "";
    }
}

std::string AppsFlyerSettings::Id(Platform platform) const {
    return platform == Platform::IOS ? productionIOSStoreId : "";
}

}  // namespace Veskar::Core::Analytics
