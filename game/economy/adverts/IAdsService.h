#pragma once

#include "framework/service/IService.h"
#include "player/adverts/AdTypes.h"

namespace Veskar::Game::Services::Ads {

using Core::AdService::AdCallback;
using Core::AdService::InterstitialCallbacks;
using Core::AdService::PlacementCallback;

struct IAdsService : virtual Framework::Service::IService {
    /// With the server's id of the player, once consent is settled. Until then no advert is available.
    virtual void Initialise(const std::string& userId) = 0;

    /// One rewarded advert, and at most one answer. `onCompleted`: it was watched to its end. `onFailed`: it was closed
    /// early, could not be shown, or the placement is not mapped. Neither is called offline, when no advert is
    /// available, or while another request is open. The answer may come inside the call, or many frames later; one that
    /// the network owes for ten seconds is no longer waited for when the next advert is asked for.
    virtual void RequestAndShowAd(const std::string& placementId, AdCallback onCompleted,
                                  PlacementCallback onFailed) = 0;

    virtual void RequestInterstitialAd(AdCallback onInterstitialAvailable, AdCallback onInterstitialFailed) = 0;
    virtual void ShowInterstitial(const std::string& placementId, InterstitialCallbacks callbacks) = 0;
};

}  // namespace Veskar::Game::Services::Ads
