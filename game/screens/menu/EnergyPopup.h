#pragma once

// Offers two refills of energy: for an advert, and for a price. It closes after a refill, and leads to the shop when
// the price is more than the player holds. It sells none to a player who has no room for it. An advert that answers
// when the popup has gone still pays.

#include <functional>

#include "framework/flow/FSBase.h"
#include "game/screens/menu/EnergyOfferViews.h"
#include "game/screens/popups/FVPopup.h"

namespace Veskar::Mirel::Game {
struct ICollectionParticleHandler;
}

namespace Veskar::Mirel::Game::Energy {

class FMEnergyPopup final : public Framework::Flow::FMBaseUI {
public:
    Ref<EnergyOfferWithCurrencyView> EnergyOfferWithCurrency;
    Ref<EnergyOfferWithAdWatchView> EnergyOfferWithAdWatch;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMEnergyPopup, (FMBaseUI), EnergyOfferWithCurrency, EnergyOfferWithAdWatch)
};

using FVEnergyPopup = FVPopup<FMEnergyPopup>;

class FSEnergyPopup final : public Framework::Flow::FSBase {
public:
    /// The services outlive the popup, and any advert that it has started. Without a way to the shop, a price that is
    /// too high leaves it open.
    FSEnergyPopup(IEnergyService& energyService, std::function<void()> goToShopCallback,
                  IEnergyOfferProvider& offerProvider, Ref<ICollectionParticleHandler> particleHandler,
                  Offer::IAdAvailabilityProvider& adAvailability, Ref<IBannerResponseHandler> bannerHandler);

protected:
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

private:
    template <class PaymentMethod>
    void Attempt(EnergyOffer<PaymentMethod>& offer, const EnergyOfferView& view);
    /// False when it is covered, or already on its way out.
    bool TryClose();
    FMEnergyPopup& Popup() const { return *ViewAs<FVEnergyPopup>()->Popup; }

    IEnergyService& _energyService;
    std::function<void()> _goToShopCallback;
    IEnergyOfferProvider& _offerProvider;
    Ref<ICollectionParticleHandler> _particleHandler;
    Offer::IAdAvailabilityProvider& _adAvailability;
    Ref<IBannerResponseHandler> _bannerHandler;
    std::shared_ptr<CurrencyEnergyOffer> _currencyOffer;
    std::shared_ptr<AdWatchEnergyOffer> _adWatchOffer;
};

}  // namespace Veskar::Mirel::Game::Energy
