#include "player/consent/AttProvider.h"

#include "engine/base/Tasks.h"
#include "engine/device/Device.h"

namespace Veskar::Framework::Consent {
namespace {

constexpr int k_lastVersionWithoutAtt = 13;

/// The system's own prompt, which none of the game's platforms has.
Task<> RequestAttAuthorisationAsync() {
    return CompletedTask();
}

}  // namespace

DeviceInfoProvider::DeviceInfoProvider()
    : _version(Orvane::Version::Parse(Device::AppVersion()).value_or(Orvane::Version{})) {}

bool AttProvider::CanShowAtt() const {
    return _deviceInfoProvider->Platform() == BuildManager::Platform::IOS &&
           _deviceInfoProvider->Version().Major > k_lastVersionWithoutAtt &&
           Status() == AuthorisationStatus::NotDetermined;
}

Task<bool> AttProvider::TryRequestAttAsync() {
    if (!CanShowAtt()) co_return false;

    co_await RequestAttAuthorisationAsync();
    co_return true;
}

}  // namespace Veskar::Framework::Consent
