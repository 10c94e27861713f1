#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace Veskar::Core::TimeService {

struct IDeviceUptimeProvider {
    virtual ~IDeviceUptimeProvider() = default;

    /// Since the device was switched on. None when it cannot be read.
    virtual std::optional<std::int64_t> GetUptimeInSeconds() const = 0;
    /// Another one after every restart of the device; empty where there is none.
    virtual std::string GetBootId() const = 0;
};

/// Asks the engine, which knows the way on each platform.
class DeviceUptimeProvider final : public IDeviceUptimeProvider {
public:
    std::optional<std::int64_t> GetUptimeInSeconds() const override;
    std::string GetBootId() const override;
};

/// For a platform that tells no uptime: the seconds since 1970, which follow the device's date.
class DeviceUptimeProviderDefault final : public IDeviceUptimeProvider {
public:
    std::optional<std::int64_t> GetUptimeInSeconds() const override;
    std::string GetBootId() const override { return {}; }
};

/// The uptime can never be read.
class DeviceUptimeProviderIOS final : public IDeviceUptimeProvider {
public:
    std::optional<std::int64_t> GetUptimeInSeconds() const override { return std::nullopt; }
    std::string GetBootId() const override { return {}; }
};

}  // namespace Veskar::Core::TimeService
