/*
 * Fills the two refill views with text and reports failed payments as banners. The shared base
 * constructor sets the quantity and subscribes to the offer's failure event; each derived
 * constructor then adds its own part. The currency refill is written once, while the advert refill
 * is redrawn whenever the energy timer, a purchase or the end of the cooldown calls for it.
 */
#include "game/screens/menu/EnergyOfferPresenters.h"

#include "engine/base/Format.h"
#include "game/economy/energy/IEnergyService.h"
#include "game/economy/payment/IAdAvailabilityProvider.h"
#include "game/screens/menu/EnergyOfferViews.h"
#include "game/screens/widgets/CountdownText.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Energy {

// The body of this template is visible in this file alone, so the derived constructors that
// instantiate it have to stay here too.
template <class PaymentMethod>
EnergyOfferPresenter::EnergyOfferPresenter(EnergyOfferView& view, EnergyOffer<PaymentMethod>& offer,
                                           Ref<IBannerResponseHandler> bannerHandler) {
    view.SetQuantityText(Format("X {0}", offer.EnergyReward()));
    // The handler refers to the view directly, which holds because the view owns this presenter
    // and the subscription is tied to the presenter.
    offer.OnOfferPurchaseFailure.Subscribe(
        this, [&view, bannerHandler](Shop::PaymentFailureReasons reason, const std::string&) {
            ShowFailureBanner(*bannerHandler, view.FailureResponsesList, reason, *view.BannerResponseRoot);
        });
}

EnergyOfferWithCurrencyPresenter::EnergyOfferWithCurrencyPresenter(EnergyOfferWithCurrencyView& view,
                                                                   CurrencyEnergyOffer& offer,
                                                                   Ref<IBannerResponseHandler> bannerHandler)
    : EnergyOfferPresenter(view, offer, bannerHandler) {
    view.SetButtonText(offer.PaymentMethod().GetButtonText());
}

EnergyOfferWithAdWatchPresenter::EnergyOfferWithAdWatchPresenter(EnergyOfferWithAdWatchView& view,
                                                                 AdWatchEnergyOffer& offer,
                                                                 IEnergyService& energyService,
                                                                 Offer::IAdAvailabilityProvider& adAvailability,
                                                                 Ref<IBannerResponseHandler> bannerHandler)
    : EnergyOfferPresenter(view, offer, bannerHandler), _view(view), _adAvailability(adAvailability) {
    // The timer also brings the count up to date after the late advert of an earlier popup.
    for (Event<>* change :
         {&energyService.OnUpdateTimer, &offer.OnOfferPurchasedSuccessfully, &adAvailability.OnAdWatchCooldownEnds})
        change->Subscribe(this, &EnergyOfferWithAdWatchPresenter::UpdateAdWatchInformation);
    // The events only tell of later changes, so the first state is drawn by hand.
    UpdateAdWatchInformation();
}

// Picks the visible half first, then writes only the text that shows: with 2 adverts left the
// count reads 2, with 0 the countdown is written instead.
void EnergyOfferWithAdWatchPresenter::UpdateAdWatchInformation() {
    const int adverts = _adAvailability.GetAvailableAdsToday();
    _view.ShowAdsAsAvailable(adverts > 0);
    if (adverts > 0) return _view.SetAdWatchesRemainingText(Format(Translate("Remaining Ad Watches: {0}"), adverts));

    const std::string time = CountdownText(_adAvailability.GetTimeUntilAdCooldownEnds());
    _view.SetCooldownTimeRemainingText(Format(Translate("Ads Available in {0}"), time));
}

}  // namespace Veskar::Mirel::Game::Energy
