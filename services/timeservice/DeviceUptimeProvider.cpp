#include "services/timeservice/DeviceUptimeProvider.h"

#include "engine/device/Device.h"

namespace Veskar::Core::TimeService {

std::optional<std::int64_t> DeviceUptimeProvider::GetUptimeInSeconds() const {
    return Device::UptimeSeconds();
}

std::string DeviceUptimeProvider::GetBootId() const {
    return Device::BootId();
}

}  // namespace Veskar::Core::TimeService
