/*
 * Offers one interface with two implementations: one forwards to the attribution service, the
 * other only remembers which steps were taken. Both keep the same pair of flags, so the adapter
 * can run its start sequence without knowing the platform.
 */
#pragma once

// How the attribution adapter reaches its service on each kind of platform. It starts in two steps: `Initialise` hands
// over the key, and `PostConsentInitialise` lets it begin.

#include <memory>

#include "analytics/manager/AnalyticsProvider.h"
#include "analytics/providers/IAppsFlyerSdk.h"

namespace Veskar::Core::Analytics {

// Holds what every platform must answer. Manual consent flags are left out, and a provider that
// can take them also implements `IManualConsentProvider`, which the adapter looks for with a cast.
struct IAppsFlyerPlatformProvider {
    virtual ~IAppsFlyerPlatformProvider() = default;

    virtual void Initialise() = 0;
    // To be asked before `Initialise`, and likewise its counterpart before the second step: the
    // native provider does not check for itself and would run the whole step again.
    virtual bool IsInitialised() const = 0;
    virtual void PostConsentInitialise() = 0;
    virtual bool IsPostConsentInitialised() const = 0;
    virtual void SendEvent(const std::string& name, const TextTable& properties) = 0;
    virtual void GdprOptOut(bool optOut) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void SetUserIsChild() = 0;
    virtual void TrackAdRevenue(const AdRevenue& revenue) = 0;
};

class AppsFlyerNativePlatformProvider final : public IAppsFlyerPlatformProvider,
                                              public IManualConsentProvider,
                                              public Referable {
public:
    explicit AppsFlyerNativePlatformProvider(std::shared_ptr<IAppsFlyerSdk> sdk) : _sdk(std::move(sdk)) {}

    void Initialise() override;
    bool IsInitialised() const override { return _initialised; }
    void PostConsentInitialise() override;
    bool IsPostConsentInitialised() const override { return _postConsentInitialised; }
    /// Also before both steps are done, with a line in the log.
    void SendEvent(const std::string& name, const TextTable& properties) override;
    // Expressed through `SetGdprConsentFlags`, so whichever of the two is called last decides the
    // consent.
    void GdprOptOut(bool optOut) override;
    void SetUserId(const std::string& userId) override;
    void SetUserIsChild() override;
    void TrackAdRevenue(const AdRevenue& revenue) override;

    void SetGdprConsentFlags(bool hasDataUsageConsent, bool hasAdsPersonalisation) override;
    void SetNoGdprConsentFlags() override;

private:
    std::shared_ptr<IAppsFlyerSdk> _sdk;
    // Set as the last act of its step and not reset afterwards; the same holds for the flag below.
    bool _initialised = false;
    bool _postConsentInitialised = false;
};

/// A browser has no attribution.
class AppsFlyerWebGLPlatformProvider final : public IAppsFlyerPlatformProvider {
public:
    // The flag is kept even with nothing to start, because the adapter reads it to decide whether
    // the step is still due.
    void Initialise() override { _initialised = true; }
    bool IsInitialised() const override { return _initialised; }
    void PostConsentInitialise() override { _postConsentInitialised = true; }
    bool IsPostConsentInitialised() const override { return _postConsentInitialised; }
    // Events are dropped here without a line in the log.
    void SendEvent(const std::string&, const TextTable&) override {}
    void GdprOptOut(bool) override {}
    void SetUserId(const std::string&) override {}
    void SetUserIsChild() override {}
    void TrackAdRevenue(const AdRevenue&) override {}

private:
    bool _initialised = false;
    bool _postConsentInitialised = false;
};

}  // namespace Veskar::Core::Analytics
