#include "gmsdk/transport/GMConfig.h"

#include "engine/base/Global.h"
#include "engine/device/Device.h"
#include "services/buildmanager/BuildData.h"
#include "services/buildmanager/GmBaseUrl.h"

namespace Veskar::GameManager {

std::string GMConfig::GameCode() const {
    const std::string& code = Global<ServerSettings>().GameCode;
    return code.empty() ? "mirel" : code;
}

VendorType GMConfig::Vendor() const {
    const bool isGooglePlay = BuildManager::Build::Data().StoreVendor == BuildManager::StoreVendor::GooglePlay;
    return isGooglePlay ? VendorType::Android : VendorType::Amazon;
}

std::string GMConfig::ClientVersion() const {
    return Device::AppVersion();
}

}  // namespace Veskar::GameManager
