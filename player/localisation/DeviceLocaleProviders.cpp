/*
 * Turns the device's list of preferred locales into the form that localisation uses, in the same
 * order.
 */
#include "player/localisation/DeviceLocaleProviders.h"

#include "engine/device/Device.h"

namespace Veskar::Core::Localisation::DeviceLocaleProviders {

std::vector<DeviceLocaleRepresentation> AndroidDeviceLocaleProvider::GetPreferredLocales() const {
    constexpr int firstLevelWithLists = 24;

    std::vector<DeviceLocaleRepresentation> locales;
    for (const Locale& locale : Device::PreferredLocales()) {
        locales.push_back({locale.Language, locale.Country, locale.Script});
        // Tested after the push, so that an older device still yields its first locale.
        if (Device::SystemLevel() < firstLevelWithLists) break;
    }
    return locales;
}

}  // namespace Veskar::Core::Localisation::DeviceLocaleProviders
