/*
 * Guards interstitial requests and shows with two flags, one for a request under way and one for a
 * last request that found nothing. Refused calls go straight to their failure callback.
 */
#include "player/adverts/AdProvider.h"

namespace Veskar::Core::AdService {

void AdProvider::RequestInterstitialAd(AdCallback available, AdCallback failed) {
    if (_currentlyRequestingInterstitial) return Notify(failed);

    _onInterstitialAvailable = std::move(available);
    _onRequestInterstitialFailed = std::move(failed);
    _isNoFillForLastRequest = false;
    // Set before the call, because the answer may come from inside it and clear the flag again.
    _currentlyRequestingInterstitial = true;
    RequestInterstitialAd();
}

void AdProvider::EndInterstitialRequest(bool isFilled) {
    // Both flags are settled before the callback, so a show started from within it sees the new
    // state.
    _currentlyRequestingInterstitial = false;
    _isNoFillForLastRequest = !isFilled;
    Notify(isFilled ? _onInterstitialAvailable : _onRequestInterstitialFailed);
}

void AdProvider::ShowInterstitialAd(const std::string& adId, InterstitialCallbacks callbacks) {
    // After a request without an advert, shows are refused until a new request resets the flag.
    if (_isNoFillForLastRequest || _currentlyRequestingInterstitial) return Notify(callbacks.ShowFailed);

    _interstitial = std::move(callbacks);
    _isInterstitialRequested = false;
    ShowInterstitialAd(adId);
}

}  // namespace Veskar::Core::AdService
