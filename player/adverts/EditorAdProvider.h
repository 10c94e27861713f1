#pragma once

// A provider without a network, for tests and debug panels: a rewarded advert takes three seconds to come and two to
// show. It never reports a completion, so the game cannot be played with it.

#include <map>

#include "engine/base/Task.h"
#include "player/adverts/AdProvider.h"
#include "player/adverts/ImpressionData.h"
#include "player/consent/ConsentManagementService.h"

namespace Veskar::Core::AdService {

class EditorImpressionData final : public IAdImpressionData {
public:
    std::string NetworkInstanceId() const override { return "Dummy Network Instance ID"; }
    JsonValue Details() const override { return JsonValue::Object(); }
    std::string GamePlacementId() const override { return _gamePlacementId; }
    void SetGamePlacementId(const std::string& placement) override { _gamePlacementId = placement; }
    std::string ProviderPlacementId() const override { return ""; }

private:
    std::string _gamePlacementId;
};

class EditorAdProvider final : public AdProvider, public ConsentManagement::IConsentReceiver {
public:
    /// Whether the request of an interstitial ends at once, or after three seconds.
    enum class Requester { Immediate, Delaying };

    explicit EditorAdProvider(Requester requester = Requester::Immediate) : _requester(requester) {}

    void Initialise(const AdIds&) override {}
    void SetUserId(const std::string&) override {}
    void Update(float) override {}
    void ShowTestSuite() override {}
    void GrantGdprConsent() override {}
    void RevokeGdprConsent() override {}
    void OnPlacementsUpdate(const AdIds&) override {}

    bool HasProgressiveLoading() const override { return true; }
    void RequestAd(const std::string& adId) override;
    bool CheckAndShowAd(const std::string& adId) override;
    void RequestAndShowAd(const std::string& adId) override;
    bool IsAvailable(const std::string&) const override { return _isAvailable; }
    bool IsRequesting() const override { return _isRequesting; }
    bool IsShowing() const override { return _isShowing; }

    std::string ConsentReceiverVendorId() const override { return "QORV EditorAdProvider"; }
    void OnConsentChanged(bool hasConsent) override;
    void OnConsentManagementReady(bool hasConsent) override;

    void CloseInterstitialAd() { Notify(_interstitial.Closed, _placementId, Name); }
    void SetNoInterstitialRequest() { _isInterstitialRequested = false; }
    void SetImpressionData(const std::string& adId, const std::string& impressionId) {
        _impressions[adId] = impressionId;
    }

    std::string Name = "QORV Ad Provider";
    // What becomes of the next interstitial.
    bool AvailableAdForRequest = false;
    bool PlayerClickedOnInterstitial = false;
    bool WasProviderErrorOnInterstitialShow = false;

private:
    void RequestInterstitialAd() override;
    void ShowInterstitialAd(const std::string& adId) override;
    void FakeShow(const std::string& adId);
    /// Unless the provider is gone by then.
    Task<> After(double seconds, AdCallback then);

    Requester _requester;
    std::map<std::string, std::string> _impressions;
    std::string _placementId;  // the ad id of the last interstitial
    bool _isAvailable = false;
    bool _isRequesting = false;
    bool _isShowing = false;
};

}  // namespace Veskar::Core::AdService
