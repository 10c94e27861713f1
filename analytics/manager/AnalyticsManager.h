#pragma once

// Hands events, user properties and commands to its providers, one of each type, in the order in which they were
// registered. It knows nothing of the game. An event reaches a provider only if a sampling rate was set for that pair,
// and a draw of its own falls within it. What a provider throws reaches the caller, and those after it are not called.
// Main thread only.

#include <map>
#include <memory>
#include <optional>

#include "analytics/manager/AnalyticsProvider.h"
#include "engine/base/Random.h"
#include "gmsdk/transport/UserIdEvents.h"

namespace Veskar::Core::Analytics {

class AnalyticsManager final : public GameManager::IUserIdEventConsumer {
public:
    AnalyticsManager();

    /// A second one of a type takes the place of the first. It is told the player's id at once, if that is known.
    void RegisterProvider(AnalyticsProviderType type, std::shared_ptr<AnalyticsProvider> provider);
    /// Null when there is none.
    AnalyticsProvider* GetProvider(AnalyticsProviderType type) const;
    /// In percent, kept within 0 and 100.
    void SetSamplingRate(AnalyticsProviderType type, std::string_view eventName, float samplingRate);
    /// Once, when providers and rates are all there.
    void PostConsentInitialise();

    void SendEvent(EventBase&& event);

    /// Stands for every draw of the next `SendEvent`, which empties it.
    std::optional<float> ProfileSamplingRandomOverride;
    void ResetProfileSamplingRandomOverride() { ProfileSamplingRandomOverride.reset(); }

    // These go to every provider that has a use for them.
    void SetUserProperties(const PropertyTable& userProperties);
    void OnUserIdChanged(const std::string& userId, GameManager::UserIdEventType type) override;
    void TrackAdRevenue(const AdRevenue& revenue);
    void GdprOptOut(bool optOut);
    void SetGdprConsentFlags(bool hasDataUsageConsent, bool hasAdsPersonalisation);
    void SetNoGdprConsentFlags();
    void SetUserIsChild();
    void GrantCollectionPermission();
    void DeclineCollectionPermission();
    void AllowCachedEventUploads();
    void PreventCachedEventUploads();
    void ResetCacheUploadPermissions();
    void EnableCachedEventAutomaticUploads();
    void DisableCachedEventAutomaticUploads();
    void SetHalvidBackendID(const std::string& backendId);
    void SetHalvidProfileID(const std::string& profileId);

    // The first provider that can answer does; without one, the answer is false or 0.
    bool IsCollectionPermissionPending() const;
    bool IsCollectionPermissionGranted() const;
    bool IsCachedEventUploadPermitted() const;
    bool IsCachedUploadInFlight() const;
    int GetEventCacheCount() const;
    Task<bool> TriggerCachedEventUpload();

private:
    float GetProfileSamplingRandom();
    bool ReadyToSendEvent(AnalyticsProviderType type, std::string_view eventName);

    template <class Capability, class... Parameters>
    void Broadcast(void (Capability::*operation)(Parameters...), const auto&... arguments);
    template <class Capability>
    Capability* FirstWith() const;

    RandomGenerator _random;
    OrderedMap<AnalyticsProviderType, std::shared_ptr<AnalyticsProvider>> _typeToProvider;
    std::map<std::pair<AnalyticsProviderType, std::string>, float> _samplingRates;
    std::string _cachedUserId;
    GameManager::UserIdEventType _cachedUserIdEventType = GameManager::UserIdEventType::None;
};

}  // namespace Veskar::Core::Analytics
