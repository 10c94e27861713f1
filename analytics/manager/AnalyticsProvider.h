#pragma once

// What the manager asks of a provider. Each is an `AnalyticsProvider`, and adds those of the other interfaces that its
// service has a use for; the manager passes over one that lacks what a call needs. One that wants the player's id adds
// `IUserIdEventConsumer`.

#include <string>
#include <vector>

#include "analytics/manager/EventBase.h"
#include "engine/base/DateTime.h"
#include "engine/base/Task.h"

namespace Veskar::Core::Analytics {

enum class AnalyticsProviderType {
    Amplitude,
    Adjust,
    GoogleAnalytics,
    AmazonAnalytics,
    HalvidAnalytics,
    AppsFlyer,
    Mock
};
ORVANE_ENUM(AnalyticsProviderType, Amplitude, Adjust, GoogleAnalytics, AmazonAnalytics, HalvidAnalytics, AppsFlyer,
            Mock)

struct AnalyticsProvider {
    virtual ~AnalyticsProvider() = default;

    /// Only what has passed the sampling. Providers after this one see what it adds to the event.
    virtual void SendEvent(EventBase& event) = 0;
    /// True takes the player out of the collection, false in.
    virtual void GdprOptOut(bool optOut) = 0;
    virtual void SetUserProperties(const PropertyTable& properties) = 0;
};

struct IConsentDependentProvider {
    virtual ~IConsentDependentProvider() = default;

    virtual void PostConsentInitialise() = 0;
};

enum class AdRevenueSource { IronSource, Unknown };
ORVANE_ENUM(AdRevenueSource, IronSource, Unknown)

/// What one advert earned.
struct AdRevenue {
    AdRevenueSource Source = AdRevenueSource::Unknown;
    double Price = 0;
    std::string CurrencyCode;
    std::string NetworkId;
    std::string UnitId;
    std::string PlacementId;
};

struct IAdRevenueTrackingProvider {
    virtual ~IAdRevenueTrackingProvider() = default;

    virtual void TrackAdRevenue(const AdRevenue& revenue) = 0;
};

struct IManualConsentProvider {
    virtual ~IManualConsentProvider() = default;

    virtual void SetGdprConsentFlags(bool hasDataUsageConsent, bool hasAdsPersonalisation) = 0;
    /// For a player to whom the regulation does not apply.
    virtual void SetNoGdprConsentFlags() = 0;
};

struct IConsentController {
    virtual ~IConsentController() = default;

    virtual bool IsConsentPending() const = 0;
    virtual bool IsConsentGranted() const = 0;
    virtual void GrantConsent() = 0;
    virtual void DeclineConsent() = 0;
    virtual void AllowUploads() = 0;
    virtual void PreventUploads() = 0;
    virtual bool IsUploadPermitted() const = 0;
    virtual void ResetPermissions() = 0;
};

struct CachedEventData {
    std::string EventName;
    PropertyTable Properties;
    DateTime TimeStamp;
    std::string UniqueID;

    ORVANE_MEMBERS(CachedEventData, (), EventName, Properties, TimeStamp, UniqueID)
};

/// Keeps events on the device, and uploads them in batches.
struct ICachingAnalyticsProvider {
    virtual ~ICachingAnalyticsProvider() = default;

    virtual int CachedEventCount() const = 0;
    virtual void CacheEvent(const std::string& eventName, const PropertyTable& properties) = 0;
    virtual std::vector<CachedEventData> GetCachedEvents() const = 0;
    virtual int CurrentBatchSize() const = 0;
    virtual std::vector<CachedEventData> GetCachedEventBatch() const = 0;
    virtual void DeleteEvents(const std::vector<std::string>& uniqueIds) = 0;
    virtual Task<bool> TriggerUpload() = 0;
    virtual bool IsUploadInFlight() const = 0;
    virtual void EnableAutomaticUploads() = 0;
    virtual void DisableAutomaticUploads() = 0;
};

struct IChildAwareProvider {
    virtual ~IChildAwareProvider() = default;

    virtual void SetUserIsChild() = 0;
};

struct IDeviceIdProvider {
    virtual ~IDeviceIdProvider() = default;

    virtual std::string Id() const = 0;
};

struct IHalvidAnalyticsProvider {
    virtual ~IHalvidAnalyticsProvider() = default;

    virtual void SetBackendID(const std::string& backendId) = 0;
    virtual void SetProfileID(const std::string& profileId) = 0;
};

}  // namespace Veskar::Core::Analytics
