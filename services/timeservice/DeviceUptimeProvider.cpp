/*
 * Hands through the uptime and boot id that the engine reports, with the device's date as a
 * counter for a platform that has no uptime to give.
 */
#include "services/timeservice/DeviceUptimeProvider.h"

#include "engine/base/Clock.h"
#include "engine/device/Device.h"

namespace Veskar::Core::TimeService {

std::optional<std::int64_t> DeviceUptimeProvider::GetUptimeInSeconds() const {
    return Device::UptimeSeconds();
}

std::string DeviceUptimeProvider::GetBootId() const {
    return Device::BootId();
}

std::optional<std::int64_t> DeviceUptimeProviderDefault::GetUptimeInSeconds() const {
    return (Clock::UtcNow() - DateTime::UnixEpoch()).Ticks() / TimeSpan::TicksPerSecond;
}

}  // namespace Veskar::Core::TimeService
