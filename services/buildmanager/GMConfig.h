#pragma once

#include <string>
#include <vector>

#include "engine/device/Device.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::GameManager {

enum class VendorType { Windows, Android, Amazon, iOS };

/// What the game says of itself to the game server.
struct GMConfig {
    static constexpr const char* GameCode = "mirel";
    static constexpr const char* DefaultLanguage = "en";
    static constexpr const char* Scale = "x2";

    VendorType Vendor() const {
        const bool isGooglePlay = BuildManager::Build::Data().StoreVendor == BuildManager::StoreVendor::GooglePlay;
        return isGooglePlay ? VendorType::Android : VendorType::Amazon;
    }
    std::string ClientVersion() const { return Device::AppVersion(); }

    std::vector<std::string> FallbackLanguages;
};

}  // namespace Veskar::GameManager
