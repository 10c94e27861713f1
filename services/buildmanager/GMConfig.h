/*
 * Gathers the game's code, vendor and version from the global settings, the build asset and the
 * device, reading them anew at each call.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/base/Global.h"
#include "engine/device/Device.h"
#include "services/buildmanager/BuildData.h"
#include "services/buildmanager/GmBaseUrl.h"

namespace Veskar::GameManager {

enum class VendorType { Windows, Android, Amazon, iOS };

/// What the game says of itself to the game server.
struct GMConfig {
    static constexpr const char* DefaultLanguage = "en";
    static constexpr const char* Scale = "x2";

    static std::string GameCode() {
        const std::string& code = Global<ServerSettings>().GameCode;
        return code.empty() ? "mirel" : code;
    }
    VendorType Vendor() const {
        // Any store but Google Play counts as Amazon, an undefined one too; `Windows` and `iOS`
        // are not returned from here.
        const bool isGooglePlay = BuildManager::Build::Data().StoreVendor == BuildManager::StoreVendor::GooglePlay;
        return isGooglePlay ? VendorType::Android : VendorType::Amazon;
    }
    std::string ClientVersion() const { return Device::AppVersion(); }

    std::vector<std::string> FallbackLanguages;
};

}  // namespace Veskar::GameManager
