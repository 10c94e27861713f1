/*
 * Turns the service's advert events into lamps, log lines and impression text on a view. The
 * rewarded presenter subscribes to the service once, when it is made, and its request only starts
 * the process. The interstitial presenter subscribes to nothing: it hands a fresh set of callbacks
 * to the service with each request and each show. Both test their reference to the service before
 * use, since it may have gone first.
 */
#include "qa/pages/AdPresenters.h"

#include "engine/base/Format.h"
#include "player/adverts/ImpressionData.h"

namespace Veskar::Core::AdService {
namespace {

// Casting the pointer gives null on a mismatch instead of throwing. An impression of another class
// is then shown by its network instance ID alone.
std::string TextOf(const IAdImpressionData& impression) {
    const auto* detailed = dynamic_cast<const ImpressionData*>(&impression);
    return detailed ? detailed->ToString() : impression.NetworkInstanceId();
}

}  // namespace

// The handlers take any event of these kinds and do not compare its placement with the one chosen
// on the panel.
RewardedAdsPresenter::RewardedAdsPresenter(IRewardedAdsView& view, AdService& adService)
    : _view(view), _adService(&adService) {
    adService.OnShow.Subscribe(this, &RewardedAdsPresenter::OnShow);
    adService.OnShowFailure.Subscribe(this, &RewardedAdsPresenter::OnShowFailure);
    adService.OnClick.Subscribe(this, &RewardedAdsPresenter::OnClick);
    adService.OnCompletion.Subscribe(this, &RewardedAdsPresenter::OnCompletion);
    adService.OnNotMappedPlacement.Subscribe(this, &RewardedAdsPresenter::OnNotMappedPlacement);
}

void RewardedAdsPresenter::RequestAndShowClicked() {
    // Comes before the request, so that a result reported during the call is not wiped. It also
    // comes before the test, so the lamps clear even when the service has gone.
    _view.ResetCallbackButtons();
    if (!_adService) return;
    // The callback deals only with a missing connection. A show, failure, click, completion or
    // unmapped placement arrives through the subscriptions made in the constructor.
    _adService->TryRequestAndShow(_view.RewardedPlacementId(), [this](const std::string& placement) {
        _view.ShowNoInternetConnection();
        _view.AddLogEntry("On no internet connection: " + placement);
    });
}

// The impression text is set here and emptied by the panel at the next press, so it stays readable
// after the advert has closed.
void RewardedAdsPresenter::OnShow(const std::string& placement, IAdImpressionData& impression) {
    _view.DisplaySuccessfulAd();
    _view.ShowImpressionData(TextOf(impression));
    _view.AddLogEntry(Format("Rewarded for {0} shown", placement));
}

void RewardedAdsPresenter::OnShowFailure(const std::string& placement, AdFailure failure) {
    _view.DisplayFailedAd();
    _view.AddLogEntry(Format("Rewarded for {0} failed to show with error {1}", placement, failure));
}

void RewardedAdsPresenter::OnClick(const std::string& placement) {
    _view.DisplayOnClicked();
    _view.AddLogEntry(Format("Rewarded Ad for {0} clicked", placement));
}

// A completion without reward is still a completion, not a failure: OnShowFailure has its own lamp
// and is not involved.
void RewardedAdsPresenter::OnCompletion(const std::string& placement, bool isRewarded) {
    if (isRewarded) {
        _view.DisplayOnCompletedWithReward();
        _view.AddLogEntry(Format("Rewarded Ad for {0} completed with a reward", placement));
    } else {
        _view.DisplayOnCompletedWithNoReward();
        _view.AddLogEntry(Format("Rewarded Ad for {0} completed with no reward", placement));
    }
}

void RewardedAdsPresenter::OnNotMappedPlacement(const std::string& placement) {
    _view.ShowUnmapped();
    _view.AddLogEntry("Unmapped placement ID: " + placement);
}

void InterstitialAdsPresenter::Request() {
    if (!_adService) return;
    // Each callback holds a Ref to this presenter, so an answer that comes after the panel has
    // closed is dropped. Availability writes a log line, while a failed request only lights its
    // lamp.
    _adService->RequestInterstitialAd(WhileAlive(&InterstitialAdsPresenter::OnAvailable),
                                      WhileAlive(&InterstitialAdsPresenter::OnRequestFailure));
}

void InterstitialAdsPresenter::Show(const std::string& placement) {
    // Only OnShown fills this text, so clearing it first keeps the last advert's data from
    // standing beside a show that fails.
    _view.SetImpressionDataText("");
    if (!_adService) return;
    // Designated initialisers must follow the order in which the struct declares its members, so a
    // new callback has to go in its proper place.
    _adService->ShowInterstitial(placement, {.Shown = WhileAlive(&InterstitialAdsPresenter::OnShown),
                                             .ShowFailed = WhileAlive(&InterstitialAdsPresenter::OnShowFailure),
                                             .Clicked = WhileAlive(&InterstitialAdsPresenter::OnClicked),
                                             .Closed = WhileAlive(&InterstitialAdsPresenter::OnClosed)});
}

void InterstitialAdsPresenter::OnAvailable() {
    _view.OnInterstitialAvailable();
    _view.AddLogEntry("On interstitial ad available");
}

// Logs the provider's placement, whereas the click and close entries carry the game's own. The
// impression is turned into text during the call, and no reference to it is kept.
void InterstitialAdsPresenter::OnShown(IAdImpressionData& impression) {
    _view.OnShow();
    _view.AddLogEntry("On show with provider placement: " + impression.ProviderPlacementId());
    _view.SetImpressionDataText(TextOf(impression));
}

void InterstitialAdsPresenter::OnClicked(const std::string& placement, const std::string& providerName) {
    _view.OnClick();
    _view.AddLogEntry(Format("On clicked with game placement ID: {0} provided by {1}", placement, providerName));
}

void InterstitialAdsPresenter::OnClosed(const std::string& placement, const std::string& providerName) {
    _view.OnClosed();
    _view.AddLogEntry(
        Format("On interstitial closed with game placement ID: {0} provided by {1}", placement, providerName));
}

}  // namespace Veskar::Core::AdService
