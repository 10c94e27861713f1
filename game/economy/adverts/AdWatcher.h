#pragma once

// The narrow views of the adverts that payment methods and services are given.

#include "game/economy/adverts/IAdsService.h"

namespace Veskar::Game::Services::Ads {

struct IAdWatcher {
    virtual ~IAdWatcher() = default;

    /// As `IAdsService::RequestAndShowAd`: there may be no answer at all.
    virtual void WatchRewardAd(const std::string& placementId, AdCallback onAdWatchSuccess,
                               PlacementCallback onAdWatchFailed) = 0;
    /// Succeeds as soon as the advert shows. It has to be requested first.
    virtual void WatchInterstitialAd(const std::string& placementId, AdCallback onAdWatchSuccess,
                                     PlacementCallback onAdWatchFailed) = 0;
};

struct IAdRequester {
    virtual ~IAdRequester() = default;

    virtual void RequestInterstitialAd(AdCallback onInterstitialAvailable, AdCallback onInterstitialFailed) = 0;
};

class AdWatcher final : public IAdWatcher {
public:
    explicit AdWatcher(IAdsService& adsService) : _adsService(adsService) {}

    void WatchRewardAd(const std::string& placementId, AdCallback onAdWatchSuccess,
                       PlacementCallback onAdWatchFailed) override;
    void WatchInterstitialAd(const std::string& placementId, AdCallback onAdWatchSuccess,
                             PlacementCallback onAdWatchFailed) override;

private:
    IAdsService& _adsService;
};

class AdRequester final : public IAdRequester {
public:
    explicit AdRequester(IAdsService& adsService) : _adsService(adsService) {}

    void RequestInterstitialAd(AdCallback onInterstitialAvailable, AdCallback onInterstitialFailed) override;

private:
    IAdsService& _adsService;
};

}  // namespace Veskar::Game::Services::Ads
