#pragma once

// The one way to adverts. Callers name a placement ("Play On"); the service turns that into the network's ad id, and
// the ids in the provider's events back into names. It never tries again and keeps nothing about a placement: loading
// is the provider's business. It lives in the static locator, whose tick lets the provider deliver. Main thread only.

#include <memory>

#include "engine/base/Event.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/transport/UserIdEvents.h"
#include "player/adverts/AdPlacementsProvider.h"
#include "player/adverts/AdProvider.h"

namespace Veskar::Core::ConnectivityService {
struct IConnectivityService;
}

namespace Veskar::Core::ConsentManagement {
class ConsentManagementService;
}

namespace Veskar::Core::AdService {

struct IAdService {
    virtual ~IAdService() = default;

    /// Shows a rewarded advert. What comes of it is told by an event alone, perhaps inside this call; offline, by
    /// `onNoInternet` alone.
    virtual AdFailure TryRequestAndShow(const std::string& placement, const PlacementCallback& onNoInternet) = 0;
    virtual void ShowTestSuite() = 0;

    // Each with the name of the placement, which is empty for an ad id that none has.
    Event<const std::string&, IAdImpressionData&> OnShow;
    Event<const std::string&> OnNotMappedPlacement;
    Event<const std::string&, AdFailure> OnShowFailure;
    Event<const std::string&> OnClick;
    Event<const std::string&, bool> OnCompletion;  // whether the reward was earned
};

class AdService final : public Services::IService,
                        public IAdService,
                        public GameManager::IUserIdEventConsumer,
                        public Referable {
public:
    AdService(std::shared_ptr<IAdProvider> adProvider, std::shared_ptr<IAdPlacementsProvider> adPlacementsProvider,
              const ConnectivityService::IConnectivityService& connectivityService);

    /// Once, when consent is settled. A provider that cares for consent is registered with `consentManagement`, and
    /// has to outlive it.
    AdFailure Initialise(ConsentManagement::ConsentManagementService* consentManagement = nullptr);
    bool Initialised() const { return _initialised; }
    void SetUserId(const std::string& userId) { _adProvider->SetUserId(userId); }
    void OnUserIdChanged(const std::string& userId, GameManager::UserIdEventType) override { SetUserId(userId); }
    void HandleUpdate(float deltaTime) override { _adProvider->Update(deltaTime); }

    AdFailure TryRequestAndShow(const std::string& placement, const PlacementCallback& onNoInternet) override;
    bool CheckAndShowAd(const std::string& placement) { return _adProvider->CheckAndShowAd(AdIdOf(placement)); }
    void RequestAndShowAd(const std::string& placement) { _adProvider->RequestAndShowAd(AdIdOf(placement)); }
    bool IsAvailable(const std::string& placement) const { return _adProvider->IsAvailable(AdIdOf(placement)); }
    bool IsRequesting() const { return _adProvider->IsRequesting(); }
    bool IsShowing() const { return _adProvider->IsShowing(); }
    bool IsAwaitingReward() const { return _adProvider->IsAwaitingReward(); }

    void RequestInterstitialAd(AdCallback available, AdCallback failed);
    /// Fails at once unless one was requested since the last show.
    void ShowInterstitial(const std::string& placement, InterstitialCallbacks callbacks);

    void ShowTestSuite() override { _adProvider->ShowTestSuite(); }
    void GrantGdprConsent() { _adProvider->GrantGdprConsent(); }
    void RevokeGdprConsent() { _adProvider->RevokeGdprConsent(); }

    // The service asks for no consent of its own.
    bool IsAdProviderConsentSupported() const { return false; }
    bool IsConsentRequired() const { return false; }
    bool HasGrantedConsent() const { return false; }
    std::string GetConsentStatus() const { return "AUTHORIZED"; }

    IAdProvider& GetAdProvider() const { return *_adProvider; }
    /// The name of the provider's class.
    std::string ProviderString() const;

    Event<const std::string&> OnAvailable;
    Event<const std::string&, AdFailure> OnUnavailable;

    /// Without it failures are not logged, and a call at the wrong time gives `Unknown`.
    bool EnableDebug = false;

private:
    std::string AdIdOf(const std::string& placement) const;
    std::string PlacementOf(const std::string& adId) const;
    void RelayProviderEvents();
    void ShowIfConnected(const std::string& placement, const PlacementCallback& onNoInternet);
    AdFailure RequestThenShow(const std::string& placement);
    void Report(AdFailure failure) const;

    std::shared_ptr<IAdProvider> _adProvider;
    std::shared_ptr<IAdPlacementsProvider> _adPlacementsProvider;
    const ConnectivityService::IConnectivityService& _connectivityService;
    InterstitialCallbacks _interstitial;  // of the last show that was accepted
    bool _initialised = false;
};

}  // namespace Veskar::Core::AdService
