#pragma once

// The device's advertising identifier, and whether it may be used for tracking.

#include <functional>
#include <memory>
#include <string>

namespace Veskar::Core::AdService {

using OnAdvertisingIdReceived =
    std::function<void(const std::string& advertisingId, bool trackingEnabled, const std::string& error)>;

struct IAdvertisingIdProvider {
    virtual ~IAdvertisingIdProvider() = default;

    /// False on a device that has none, and then `onReceived` is never called.
    virtual bool RequestAdvertisingIdentifier(OnAdvertisingIdReceived onReceived) = 0;
};

/// Answers in the next frame.
struct AdvertisingIdProviderOrvane final : IAdvertisingIdProvider {
    bool RequestAdvertisingIdentifier(OnAdvertisingIdReceived onReceived) override;
};

/// Answers before it returns.
struct AdvertisingIdProviderAmazon final : IAdvertisingIdProvider {
    bool RequestAdvertisingIdentifier(OnAdvertisingIdReceived onReceived) override;
};

struct AdvertisingIdProviderFactory {
    /// The one for the store of this build.
    static std::unique_ptr<IAdvertisingIdProvider> GetProvider();
};

}  // namespace Veskar::Core::AdService
