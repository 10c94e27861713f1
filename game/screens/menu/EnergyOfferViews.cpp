/*
 * Creates the presenters of the two refills and passes their texts on to the labels. Initialise
 * builds a presenter that calls straight back into the setters from its constructor, so the widget
 * references must be in place by then. The base class holds the presenter and drops it on disable,
 * so a view shown again needs a new Initialise.
 */
#include "game/screens/menu/EnergyOfferViews.h"

#include <algorithm>

#include "engine/ui/Label.h"

namespace Veskar::Mirel::Game::Energy {

void EnergyOfferView::SetQuantityText(std::string_view text) {
    _quantityText->SetText(text);
}

void EnergyOfferWithCurrencyView::Initialise(CurrencyEnergyOffer& offer, Ref<IBannerResponseHandler> bannerHandler) {
    _presenter = std::make_unique<EnergyOfferWithCurrencyPresenter>(*this, offer, bannerHandler);
}

void EnergyOfferWithCurrencyView::SetButtonText(std::string_view text) {
    _buttonText->SetText(text);
}

void EnergyOfferWithAdWatchView::Initialise(AdWatchEnergyOffer& offer, IEnergyService& energyService,
                                            Offer::IAdAvailabilityProvider& adAvailability,
                                            Ref<IBannerResponseHandler> bannerHandler) {
    _presenter =
        std::make_unique<EnergyOfferWithAdWatchPresenter>(*this, offer, energyService, adAvailability, bannerHandler);
}

// Both pairs are set on every call, so one half is visible and the other hidden whatever was shown
// before.
void EnergyOfferWithAdWatchView::ShowAdsAsAvailable(bool isAvailable) {
    _adWatchesRemainingText->GetObject().SetActive(isAvailable);
    _adAvailableButton->SetActive(isAvailable);
    _cooldownTimeRemainingText->GetObject().SetActive(!isAvailable);
    _adUnavailableButton->SetActive(!isAvailable);
}

void EnergyOfferWithAdWatchView::SetAdWatchesRemainingText(std::string_view text) {
    _adWatchesRemainingText->SetText(text);
}

void EnergyOfferWithAdWatchView::SetCooldownTimeRemainingText(std::string_view text) {
    _cooldownTimeRemainingText->SetText(text);
}

std::string EnergyOfferWithAdWatchView::GetTextForAdUnavailable() const {
    // Searches the same authored list that the failure banners use; if a reason is entered twice,
    // the first entry wins.
    const auto found = std::ranges::find(FailureResponsesList, Shop::PaymentFailureReasons::AdUnavailable,
                                         &FailureResponses::FailureReason);
    return found == FailureResponsesList.end() ? "" : found->Response;
}

}  // namespace Veskar::Mirel::Game::Energy
