/*
 * Declares a common base for the refill presenters, so that a view can own either kind through one
 * pointer. The work is done in the constructors, which subscribe to the offer; only the advert
 * presenter keeps references, because it has to redraw later.
 */
#pragma once

// What the refills of the energy popup say. A presenter belongs to its view, and its subscriptions end with it.

#include "game/economy/energy/EnergyOffer.h"

namespace Veskar::Mirel::Game {
struct IBannerResponseHandler;
}
namespace Veskar::Mirel::Game::Offer {
struct IAdAvailabilityProvider;
}

namespace Veskar::Mirel::Game::Energy {

// Declared rather than included, because the header of the views includes this one.
class EnergyOfferView;
class EnergyOfferWithAdWatchView;
class EnergyOfferWithCurrencyView;
struct IEnergyService;

using AdWatchEnergyOffer = EnergyOffer<Shop::AdWatchPaymentMethod>;
using CurrencyEnergyOffer = EnergyOffer<Shop::CurrencySpendPaymentMethod>;

class EnergyOfferPresenter : public Referable {
public:
    // Views delete their presenter through a pointer to this base, so the destructor has to be
    // virtual.
    virtual ~EnergyOfferPresenter() = default;

protected:
    template <class PaymentMethod>
    EnergyOfferPresenter(EnergyOfferView& view, EnergyOffer<PaymentMethod>& offer,
                         Ref<IBannerResponseHandler> bannerHandler);
};

class EnergyOfferWithCurrencyPresenter final : public EnergyOfferPresenter {
public:
    EnergyOfferWithCurrencyPresenter(EnergyOfferWithCurrencyView& view, CurrencyEnergyOffer& offer,
                                     Ref<IBannerResponseHandler> bannerHandler);
};

class EnergyOfferWithAdWatchPresenter final : public EnergyOfferPresenter {
public:
    EnergyOfferWithAdWatchPresenter(EnergyOfferWithAdWatchView& view, AdWatchEnergyOffer& offer,
                                    IEnergyService& energyService, Offer::IAdAvailabilityProvider& adAvailability,
                                    Ref<IBannerResponseHandler> bannerHandler);

private:
    // Runs once in the constructor and again on each event subscribed there.
    void UpdateAdWatchInformation();

    EnergyOfferWithAdWatchView& _view;
    const Offer::IAdAvailabilityProvider& _adAvailability;
};

}  // namespace Veskar::Mirel::Game::Energy
