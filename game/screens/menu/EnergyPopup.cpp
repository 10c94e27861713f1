/*
 * Runs the popup that sells energy. Once the view is there, the state fetches both offers and
 * hands them to their views; button messages then start a purchase through Attempt. The answer
 * arrives in callbacks that may run much later, so they carry what they need and test whether the
 * popup still exists. Success adds the energy, sends off the icons and closes the popup; a price
 * that is too high can lead to the shop.
 */
#include "game/screens/menu/EnergyPopup.h"

#include "framework/flow/views/ViewProviders.h"
#include "game/economy/energy/IEnergyService.h"
#include "game/economy/shop/ICollectionParticleHandler.h"

namespace Veskar::Mirel::Game::Energy {
namespace {

// The names up to AdUnavailable must match the messages that the buttons send.
constexpr const char* k_close = "Close";
constexpr const char* k_watchAd = "EnergyWithAd";
constexpr const char* k_currencySpend = "EnergyWithCurrency";
constexpr const char* k_adUnavailable = "AdUnavailable";
constexpr const char* k_eventContext = "EnergyPopup";
constexpr const char* k_eventPurchase = "Continue Play";
constexpr const char* k_full = "The lamp is full";

}  // namespace

std::shared_ptr<Framework::Flow::IFlowView> FMEnergyPopup::GetFlowView() {
    return GetOrMakeView<FVEnergyPopup>(*this);
}

FSEnergyPopup::FSEnergyPopup(IEnergyService& energyService, std::function<void()> goToShopCallback,
                             IEnergyOfferProvider& offerProvider, Ref<ICollectionParticleHandler> particleHandler,
                             Offer::IAdAvailabilityProvider& adAvailability, Ref<IBannerResponseHandler> bannerHandler)
    : _energyService(energyService),
      _goToShopCallback(std::move(goToShopCallback)),
      _offerProvider(offerProvider),
      _particleHandler(particleHandler),
      _adAvailability(adAvailability),
      _bannerHandler(bannerHandler) {
    _viewProvider = std::make_shared<Framework::Flow::FindMonoInSceneViewProvider<FMEnergyPopup>>();
}

// The offers are kept in members because the purchase buttons use them later, and the presenters
// subscribe to them.
void FSEnergyPopup::OnViewProvided() {
    _currencyOffer = _offerProvider.GetCurrencySpendOffer();
    Popup().EnergyOfferWithCurrency->Initialise(*_currencyOffer, _bannerHandler);
    _adWatchOffer = _offerProvider.GetAdWatchOffer();
    Popup().EnergyOfferWithAdWatch->Initialise(*_adWatchOffer, _energyService, _adAvailability, _bannerHandler);
    FSBase::OnViewProvided();
}

FSEnergyPopup::ProcessResult FSEnergyPopup::ProcessMessage(const Framework::Flow::IFlowMessage& message) {
    const std::string name = message.AsString();
    if (name == k_close) {
        _stack->Pop();
    } else if (name == k_watchAd) {
        Attempt(*_adWatchOffer, *Popup().EnergyOfferWithAdWatch);
    } else if (name == k_currencySpend) {
        Attempt(*_currencyOffer, *Popup().EnergyOfferWithCurrency);
    } else if (name == k_adUnavailable) {
        const EnergyOfferWithAdWatchView& view = *Popup().EnergyOfferWithAdWatch;
        // The grey button starts no purchase, so no failure event would follow; the banner is
        // shown directly.
        _bannerHandler->ShowBanner(view.GetTextForAdUnavailable(), *view.BannerResponseRoot);
    } else {
        return FSBase::ProcessMessage(message);
    }
    return ProcessResult::OK_ActionedExclusive;
}

template <class PaymentMethod>
void FSEnergyPopup::Attempt(EnergyOffer<PaymentMethod>& offer, const EnergyOfferView& view) {
    // Tested before the purchase starts, so nobody pays or watches an advert for energy that has
    // no room.
    if (!_energyService.HasRoom()) return _bannerHandler->ShowBanner(k_full, *view.BannerResponseRoot);

    // By the time of the answer this state may have gone, and the whole scene too.
    const Ref<FSEnergyPopup> self = this;
    // The energy service is held by plain reference, as it outlives the advert. The popup and the
    // origin of the icons may not, so they are held as Ref and tested.
    const auto onSuccess = [self, &energy = _energyService, particles = _particleHandler,
                            origin = Ref<Transform>(&Popup().GetTransform())](int reward) {
        // Comes first and depends on nothing that may have gone, so the reward is paid in any
        // case. It must also precede the icons: the counter is capped at the holding, and
        // ShopPurchase tells it to wait for them.
        energy.AddEnergy(reward, CurrencyChangeReason::ShopPurchase);
        if (particles && origin) particles->CollectCurrencyParticles(*origin, reward, CurrencyType::Energy);
        if (self) self->TryClose();
    };
    const auto onFailure = [self](Shop::PaymentFailureReasons reason, const std::string&) {
        const bool isTooDear = reason == Shop::PaymentFailureReasons::NotEnoughCurrency;
        // The callback is tested before TryClose because TryClose acts: the other way round, the
        // popup would close and lead nowhere. The banner for a failure comes from
        // EnergyOfferPresenter, which listens to the offer itself.
        if (isTooDear && self && self->_goToShopCallback && self->TryClose()) self->_goToShopCallback();
    };
    offer.AttemptPurchase(
        onSuccess, onFailure,
        {CurrencyChangeReason::Spend, k_eventContext, Shop::SpendInfo::PropertyTable::Object(), k_eventPurchase});
}

bool FSEnergyPopup::TryClose() {
    // Pop names no state, so it is tried only while this one is active; otherwise it could take
    // away a popup lying on top.
    return CurrentState() == Framework::Flow::FlowStateFSMStateEnum::Active && _stack->Pop().Accepted();
}

}  // namespace Veskar::Mirel::Game::Energy
