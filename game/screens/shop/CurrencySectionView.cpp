/*
 * Shows one card for each currency offer that is valid at the moment, chosen anew from the stored
 * packs on every refresh.
 */
#include "game/screens/shop/CurrencySectionView.h"

#include "game/economy/shop/CurrencyOffer.h"

namespace Veskar::Mirel::Game::Shop {

void CurrencySectionView::Setup(const CurrencySectionModel& section, const ShopViewServices& services) {
    _potentialOffers = section.CurrencyPacks;
    ShowHeading(section);
    Begin(_potentialOffers, services);
}

void CurrencySectionView::RefreshOfferViews() {
    int place = 0;
    for (const auto& offer : _services->OfferProvider.GetValidCurrencyOffers(_potentialOffers))
        CardAt(place++, offer->ItemId(), *_viewPrefab).Setup(offer, *_services);
    // `place` has become the number of cards: three offers take places 0 to 2, and children from 3
    // on are destroyed.
    KeepFirstCards(place);
}

}  // namespace Veskar::Mirel::Game::Shop
