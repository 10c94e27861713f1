#pragma once

// A provider speaks to one advert network, and knows placements only by that network's ad ids. It raises its events on
// the main thread, and ends each rewarded show with one of `OnCompletion`, `OnShowFailure` and `OnUnavailable`.

#include "engine/base/Event.h"
#include "player/adverts/AdTypes.h"

namespace Veskar::Core::AdService {

struct IAdProvider : Referable {
    virtual ~IAdProvider() = default;

    virtual void Initialise(const AdIds& adIds) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void Update(float seconds) = 0;
    virtual void ShowTestSuite() = 0;
    virtual void GrantGdprConsent() = 0;
    virtual void RevokeGdprConsent() = 0;
    virtual void OnPlacementsUpdate(const AdIds& adIds) = 0;

    /// It loads rewarded adverts by itself, so the service only asks whether one is there.
    virtual bool HasProgressiveLoading() const = 0;
    virtual void RequestAd(const std::string& adId) = 0;
    /// False when there was none to show.
    virtual bool CheckAndShowAd(const std::string& adId) = 0;
    virtual void RequestAndShowAd(const std::string& adId) = 0;
    virtual bool IsAvailable(const std::string& adId) const = 0;
    virtual bool IsRequesting() const = 0;
    virtual bool IsShowing() const = 0;
    /// The advert has closed, but its reward may still come: it ends within seconds.
    virtual bool IsAwaitingReward() const { return false; }

    /// One was requested for the next show. Each show clears this.
    virtual bool IsInterstitialRequested() const = 0;
    virtual void RequestInterstitialAd(AdCallback available, AdCallback failed) = 0;
    virtual void ShowInterstitialAd(const std::string& adId, InterstitialCallbacks callbacks) = 0;

    // Of rewarded adverts, each with the ad id.
    Event<const std::string&, IAdImpressionData&> OnShow;
    Event<const std::string&, AdFailure> OnShowFailure;
    Event<const std::string&> OnAvailable;
    Event<const std::string&, AdFailure> OnUnavailable;
    Event<const std::string&, bool> OnCompletion;  // whether the reward was earned
    Event<const std::string&> OnClick;

    bool EnableLogs = false;
    bool DisableAutoRequesting = false;
    float AvailabilityCheckTimestep = 0;  // seconds
};

/// Keeps the books of interstitials: one request at a time, and no show without an advert.
class AdProvider : public IAdProvider {
public:
    bool IsInterstitialRequested() const final { return _isInterstitialRequested; }
    void RequestInterstitialAd(AdCallback available, AdCallback failed) final;
    void ShowInterstitialAd(const std::string& adId, InterstitialCallbacks callbacks) final;

    bool CurrentlyRequestingInterstitial() const { return _currentlyRequestingInterstitial; }
    bool IsNoFillForLastRequest() const { return _isNoFillForLastRequest; }

protected:
    /// To be answered with `EndInterstitialRequest`, at once or later.
    virtual void RequestInterstitialAd() = 0;
    virtual void ShowInterstitialAd(const std::string& adId) = 0;

    void EndInterstitialRequest(bool isFilled);

    bool _isInterstitialRequested = false;
    InterstitialCallbacks _interstitial;  // of the current show

private:
    AdCallback _onInterstitialAvailable;
    AdCallback _onRequestInterstitialFailed;
    bool _currentlyRequestingInterstitial = false;
    bool _isNoFillForLastRequest = false;
};

}  // namespace Veskar::Core::AdService
