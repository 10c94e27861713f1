/*
 * Imitates an advert network with timers and a few flags. The flags belong to the provider as a
 * whole, not to an ad id: once RequestAd has finished for one id, CheckAndShowAd succeeds for
 * another. Rewarded adverts report through events, interstitials through the stored callbacks.
 */
#include "player/adverts/EditorAdProvider.h"

#include "engine/base/Tasks.h"
#include "framework/debug/DebugManager.h"

namespace Veskar::Core::AdService {
namespace {

const auto k_fakeProviderLog = Debug::DebugManager::GetDebug<EditorAdProvider>();

constexpr double k_fakeRequestSeconds = 3;
constexpr double k_fakeShowSeconds = 2;

}  // namespace

void EditorAdProvider::RequestAd(const std::string& adId) {
    _isRequesting = true;
    After(k_fakeRequestSeconds, [this, adId] {
        _isAvailable = true;
        _isRequesting = false;
        OnAvailable.Raise(adId);
    });
}

bool EditorAdProvider::CheckAndShowAd(const std::string& adId) {
    if (!_isAvailable) return false;
    FakeShow(adId);
    return true;
}

// Goes on to the show by itself: OnAvailable comes about 3 seconds after the call and OnShow about
// 2 later, at 5.
void EditorAdProvider::RequestAndShowAd(const std::string& adId) {
    _isShowing = _isAvailable = false;
    _isRequesting = true;
    After(k_fakeRequestSeconds, [this, adId] {
        _isRequesting = false;
        OnAvailable.Raise(adId);
        FakeShow(adId);
    });
}

void EditorAdProvider::FakeShow(const std::string& adId) {
    _isAvailable = false;
    _isShowing = true;
    After(k_fakeShowSeconds, [this, adId] {
        _isShowing = false;
        // Lives only while the event is raised, so a subscriber has to copy what it wants to keep.
        EditorImpressionData impression;
        OnShow.Raise(adId, impression);
    });
}

void EditorAdProvider::OnConsentChanged(bool hasConsent) {
    k_fakeProviderLog->InfoFormat("EditorAdProvider OnConsentChanged: {0}", hasConsent);
}

void EditorAdProvider::OnConsentManagementReady(bool hasConsent) {
    k_fakeProviderLog->InfoFormat("EditorAdProvider OnConsentManagementReady: {0}", hasConsent);
}

void EditorAdProvider::RequestInterstitialAd() {
    _isInterstitialRequested = true;
    // `AvailableAdForRequest` is read when the wait is over, so a test can still change it during
    // the delay.
    After(_requester == Requester::Delaying ? k_fakeRequestSeconds : 0,
          [this] { EndInterstitialRequest(AvailableAdForRequest); });
}

void EditorAdProvider::ShowInterstitialAd(const std::string& adId) {
    // Kept before anything is reported, because CloseInterstitialAd names this ad id later.
    _placementId = adId;
    if (WasProviderErrorOnInterstitialShow) return Notify(_interstitial.ShowFailed);

    if (PlayerClickedOnInterstitial) Notify(_interstitial.Clicked, adId, Name);
    // An ad id that SetImpressionData never named gets an empty impression id, since the map's
    // operator adds the entry.
    ImpressionData impression(adId, _impressions[adId], Name);
    Notify(_interstitial.Shown, impression);
}

Task<> EditorAdProvider::After(double seconds, AdCallback then) {
    // The callbacks capture a bare `this`, so they may run only if this reference still holds
    // after the wait. `then` is taken by value and so lives on in the coroutine while it is
    // suspended.
    const Ref<EditorAdProvider> self = this;
    co_await Delay(seconds);
    if (self) then();
}

}  // namespace Veskar::Core::AdService
