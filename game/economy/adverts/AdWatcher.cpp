#include "game/economy/adverts/AdWatcher.h"

#include "framework/logging/LogUtils.h"

namespace Veskar::Game::Services::Ads {

void AdWatcher::WatchRewardAd(const std::string& placementId, AdCallback onAdWatchSuccess,
                              PlacementCallback onAdWatchFailed) {
    _adsService.RequestAndShowAd(placementId, std::move(onAdWatchSuccess), std::move(onAdWatchFailed));
}

void AdWatcher::WatchInterstitialAd(const std::string& placementId, AdCallback onAdWatchSuccess,
                                    PlacementCallback onAdWatchFailed) {
    using Core::AdService::Notify;
    const auto shown = [onAdWatchSuccess](Core::AdService::IAdImpressionData&) { Notify(onAdWatchSuccess); };
    const auto failed = [onAdWatchFailed, placementId] {
        Notify(onAdWatchFailed, placementId);
        Framework::Logging::LogUtils::WarningLog("Interstitial Ad watch failed: " + placementId);
    };
    _adsService.ShowInterstitial(placementId, {.Shown = shown, .ShowFailed = failed});
}

void AdRequester::RequestInterstitialAd(AdCallback onInterstitialAvailable, AdCallback onInterstitialFailed) {
    _adsService.RequestInterstitialAd(std::move(onInterstitialAvailable), std::move(onInterstitialFailed));
}

}  // namespace Veskar::Game::Services::Ads
