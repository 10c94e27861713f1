/*
 * Translates between the game's placement names and the provider's ad ids, in both directions. The
 * constructor subscribes to the provider's events, and their handlers map the ad id back to a name
 * before they raise the service's own event. A rewarded show takes one of two paths: with
 * progressive loading the service checks connection, mapping and availability itself, otherwise it
 * goes by the provider's requesting and showing state. Interstitials report through callbacks kept
 * in `_interstitial` instead of events.
 */
#include "player/adverts/AdService.h"

#include "engine/reflect/TypeRules.h"
#include "framework/debug/DebugManager.h"
#include "player/adverts/ImpressionData.h"
#include "player/consent/ConsentManagementService.h"
#include "services/connectivityservice/IConnectivityService.h"

namespace Veskar::Core::AdService {
namespace {

const auto k_adServiceLog = Debug::DebugManager::GetDebug<AdService>();

// Turns an exception into a return value, so callers get a failure code instead of a throw. Unlike
// Report, it logs whatever `EnableDebug` says.
AdFailure FailureOf(const std::exception& exception) {
    k_adServiceLog->ErrorFormat("Exception occured: {0}", exception.what());
    return AdFailure::Unknown;
}

}  // namespace

AdService::AdService(std::shared_ptr<IAdProvider> adProvider,
                     std::shared_ptr<IAdPlacementsProvider> adPlacementsProvider,
                     const ConnectivityService::IConnectivityService& connectivityService)
    : _adProvider(std::move(adProvider)),
      _adPlacementsProvider(std::move(adPlacementsProvider)),
      _connectivityService(connectivityService) {
    // The provider hears of changed placements straight from the placements provider, without
    // passing through the service.
    _adPlacementsProvider->OnPlacementsUpdate.Subscribe(_adProvider.get(), &IAdProvider::OnPlacementsUpdate);
    RelayProviderEvents();
}

void AdService::RelayProviderEvents() {
    using AdId = const std::string&;
    _adProvider->OnShow.Subscribe(this, [this](AdId adId, IAdImpressionData& impression) {
        // The name is written into the impression before the event is raised, so subscribers find
        // it there as well as in the first argument.
        const std::string placement = PlacementOf(adId);
        impression.SetGamePlacementId(placement);
        OnShow.Raise(placement, impression);
    });
    _adProvider->OnShowFailure.Subscribe(this, [this](AdId adId, AdFailure failure) {
        Report(failure);
        OnShowFailure.Raise(PlacementOf(adId), failure);
    });
    _adProvider->OnAvailable.Subscribe(this, [this](AdId adId) { OnAvailable.Raise(PlacementOf(adId)); });
    // The provider's own reason is dropped. Subscribers get `PlacementUnavailable` from here,
    // while `ShowWhenUnavailable` on the same event comes from ShowIfConnected.
    _adProvider->OnUnavailable.Subscribe(this, [this](AdId adId, AdFailure) {
        Report(AdFailure::PlacementUnavailable);
        OnUnavailable.Raise(PlacementOf(adId), AdFailure::PlacementUnavailable);
    });
    _adProvider->OnCompletion.Subscribe(
        this, [this](AdId adId, bool rewarded) { OnCompletion.Raise(PlacementOf(adId), rewarded); });
    _adProvider->OnClick.Subscribe(this, [this](AdId adId) { OnClick.Raise(PlacementOf(adId)); });
}

AdFailure AdService::Initialise(ConsentManagement::ConsentManagementService* consentManagement) {
    if (_initialised) {
        Report(AdFailure::InitialisingWhenInitialised);
        return EnableDebug ? AdFailure::InitialisingWhenInitialised : AdFailure::Unknown;
    }
    try {
        _adProvider->Initialise(_adPlacementsProvider->GetAdIdsArray());
        // Set only once the provider's Initialise has returned: if that throws, the flag stays
        // false and a later call can try again.
        _initialised = true;
        // Caring for consent is optional for a provider, so the cast finds out; it gives null for
        // one that is no receiver.
        auto* receiver = dynamic_cast<ConsentManagement::IConsentReceiver*>(_adProvider.get());
        if (consentManagement && receiver) consentManagement->RegisterReceiver(*receiver);
        return AdFailure::None;
    } catch (const std::exception& exception) {
        return FailureOf(exception);
    }
}

// With progressive loading `None` comes back even when offline or for an unmapped placement, so it
// doesn't mean that an advert was shown.
AdFailure AdService::TryRequestAndShow(const std::string& placement, const PlacementCallback& onNoInternet) {
    if (_adProvider->HasProgressiveLoading()) {
        ShowIfConnected(placement, onNoInternet);
        return AdFailure::None;
    }
    try {
        return RequestThenShow(placement);
    } catch (const std::exception& exception) {
        return FailureOf(exception);
    }
}

// Each check ends the attempt with a signal of its own, so their order decides what is heard: an
// unmapped placement while offline gives `onNoInternet` and no OnNotMappedPlacement.
void AdService::ShowIfConnected(const std::string& placement, const PlacementCallback& onNoInternet) {
    if (!_connectivityService.ConnectionStatus()) return Notify(onNoInternet, placement);

    const std::string adId = AdIdOf(placement);
    if (adId.empty()) return OnNotMappedPlacement.Raise(placement);
    if (!_adProvider->IsAvailable(adId)) return OnUnavailable.Raise(placement, AdFailure::ShowWhenUnavailable);
    _adProvider->RequestAndShowAd(adId);
}

AdFailure AdService::RequestThenShow(const std::string& placement) {
    // Read ahead of the state test because the warning prints it too.
    const bool isAvailable = IsAvailable(placement);
    if (IsRequesting() || IsShowing()) {
        if (!EnableDebug) return AdFailure::Unknown;
        k_adServiceLog->WarnFormat(
            "Trying to schedule request and show ad while in a wrong state. "
            "IsAvailable: {0}, IsRequesting: {1}, IsShowing: {2}",
            isAvailable, IsRequesting(), IsShowing());
        return AdFailure::RequestAndShowWrongState;
    }
    if (isAvailable) {
        CheckAndShowAd(placement);
    } else {
        RequestAndShowAd(placement);
    }
    // Says that the provider was called, not that an advert showed: the result of CheckAndShowAd
    // isn't looked at.
    return AdFailure::None;
}

void AdService::RequestInterstitialAd(AdCallback available, AdCallback failed) {
    _adProvider->RequestInterstitialAd(std::move(available), std::move(failed));
}

void AdService::ShowInterstitial(const std::string& placement, InterstitialCallbacks callbacks) {
    // Tested before the new callbacks are stored, so a refused call leaves those of the earlier
    // show in place.
    if (!_adProvider->IsInterstitialRequested()) return Notify(callbacks.ShowFailed);

    _interstitial = std::move(callbacks);
    using Text = const std::string&;
    // Built after `_interstitial` is filled, because `ShowFailed` is copied from it here. It
    // carries no ad id and needs no translation; the other three look up `_interstitial` when they
    // are called and turn the ad id into a name first.
    const InterstitialCallbacks relays{
        .Shown =
            [this](IAdImpressionData& impression) {
                impression.SetGamePlacementId(PlacementOf(impression.ProviderPlacementId()));
                Notify(_interstitial.Shown, impression);
            },
        .ShowFailed = _interstitial.ShowFailed,
        .Clicked = [this](Text adId, Text provider) { Notify(_interstitial.Clicked, PlacementOf(adId), provider); },
        .Closed = [this](Text adId, Text provider) { Notify(_interstitial.Closed, PlacementOf(adId), provider); },
    };
    // A placement without an ad id ends in `ShowFailed` here, and OnNotMappedPlacement isn't
    // raised as it is for rewarded adverts.
    _adPlacementsProvider->GetAdIdFromPlacementId(
        placement, [&](Text adId) { _adProvider->ShowInterstitialAd(adId, relays); },
        [&](Text) { Notify(relays.ShowFailed); });
}

std::string AdService::ProviderString() const {
    // Through a reference to a polymorphic type, typeid gives the class of the actual object, not
    // IAdProvider.
    const IAdProvider& provider = *_adProvider;
    return DottedName(typeid(provider));
}

// Empty for a placement that isn't mapped, which ShowIfConnected tests for.
std::string AdService::AdIdOf(const std::string& placement) const {
    return _adPlacementsProvider->GetAdIdFromPlacementId(placement);
}

std::string AdService::PlacementOf(const std::string& adId) const {
    return _adPlacementsProvider->GetPlacementIdFromAdId(adId);
}

void AdService::Report(AdFailure failure) const {
    if (!EnableDebug) return;

    const Debug::IDebug& log = *k_adServiceLog;
    switch (failure) {
        using enum AdFailure;
        case PlacementShowFailure:
            return log.Error("An error arose when showing a rewarded ad from placement with placementId");
        case PlacementUnavailable: return log.Warn("A rewarded ad from placement with placementId became unavailable.");
        case InitialisingWhenInitialised: return log.Error("Initialising ad provider when it is already initialised.");
        case RequestWhenAvailable: return log.Warn("Attempting to request ad when it is available.");
        case RequestWhenAlreadyRequesting:
            return log.Warn("Attempting to request ad when it is already being requested.");
        case ShowWhenUnavailable: return log.Warn("Attempting to show ad when it is not available.");
        case ShowWhenAlreadyShowing: return log.Warn("Attempting to show ad when it is already showing.");
        // Failures without a text here, such as `Unknown` or `AuctionError`, go unlogged even with
        // `EnableDebug` on.
        default: return;
    }
}

}  // namespace Veskar::Core::AdService
