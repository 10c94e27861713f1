/*
 * Reads the advertising id from the device and hands it over together with the tracking
 * permission, which is looked up at the moment of the answer.
 */
#include "player/adverts/AdvertisingIdProviders.h"

#include "engine/base/MainThread.h"
#include "engine/device/Device.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::Core::AdService {
namespace {

bool IsAdTrackingEnabled() {
    return Device::GetTrackingPermission() == TrackingPermission::Granted;
}

}  // namespace

// The result tells only whether an id exists, so it is true even with an empty callback, when
// nothing is posted.
bool AdvertisingIdProviderOrvane::RequestAdvertisingIdentifier(OnAdvertisingIdReceived onReceived) {
    const std::optional<std::string> id = Device::AdvertisingId();
    if (id && onReceived) MainThread::Post([onReceived, id] { onReceived(*id, IsAdTrackingEnabled(), ""); });
    return id.has_value();
}

bool AdvertisingIdProviderAmazon::RequestAdvertisingIdentifier(OnAdvertisingIdReceived onReceived) {
    const std::optional<std::string> id = Device::AdvertisingId();
    // Here an empty callback gives false as well, even if the device has an id.
    if (!id || !onReceived) return false;
    onReceived(*id, IsAdTrackingEnabled(), "");
    return true;
}

std::unique_ptr<IAdvertisingIdProvider> AdvertisingIdProviderFactory::GetProvider() {
    if (BuildManager::Build::Data().StoreVendor == BuildManager::StoreVendor::Amazon)
        return std::make_unique<AdvertisingIdProviderAmazon>();
    return std::make_unique<AdvertisingIdProviderOrvane>();
}

}  // namespace Veskar::Core::AdService
