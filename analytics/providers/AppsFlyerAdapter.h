#pragma once

// The provider for attribution. It passes on only the events that ask for it, with every value as a text and with the
// user properties merged in; where both have a key, the event's value holds. The service can be started only once, so
// all adapters of a process share one platform provider.

#include "analytics/providers/AppsFlyerPlatformProviders.h"
#include "gmsdk/transport/UserIdEvents.h"

namespace Veskar::Core::Analytics {

class AppsFlyerAdapter final : public AnalyticsProvider,
                               public IAdRevenueTrackingProvider,
                               public IConsentDependentProvider,
                               public IChildAwareProvider,
                               public IManualConsentProvider,
                               public GameManager::IUserIdEventConsumer {
public:
    /// Makes the native platform provider, unless the process has one.
    explicit AppsFlyerAdapter(std::shared_ptr<IAppsFlyerSdk> sdk);
    /// Replaces the one that the process has.
    explicit AppsFlyerAdapter(std::shared_ptr<IAppsFlyerPlatformProvider> provider);

    /// Each acts once for a platform provider.
    void Initialise();
    void PostConsentInitialise() override;

    void SendEvent(EventBase& event) override;
    /// Replaces them all.
    void SetUserProperties(const PropertyTable& properties) override;
    void GdprOptOut(bool optOut) override;
    void SetGdprConsentFlags(bool hasDataUsageConsent, bool hasAdsPersonalisation) override;
    void SetNoGdprConsentFlags() override;
    void OnUserIdChanged(const std::string& userId, GameManager::UserIdEventType) override;
    void TrackAdRevenue(const AdRevenue& revenue) override;
    void SetUserIsChild() override;

private:
    TextTable _userProperties;
};

}  // namespace Veskar::Core::Analytics
