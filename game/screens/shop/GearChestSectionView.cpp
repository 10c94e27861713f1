/*
 * Shows cards for the leading valid gear chests, filtered again from the stored candidates on
 * every refresh.
 */
#include "game/screens/shop/GearChestSectionView.h"

#include "game/economy/shop/GearChestShopOffer.h"

namespace Veskar::Mirel::Game::Shop {

void GearChestSectionView::Setup(const GearChestSectionModel& section, const ShopViewServices& services) {
    _potentialOffers = section.GearChests;
    ShowHeading(section);
    Begin(_potentialOffers, services);
}

void GearChestSectionView::RefreshOfferViews() {
    Offers<GearChestShopOffer> chests = _services->OfferProvider.GetValidGearChestOffers(_potentialOffers);
    // The cut comes after the filter, so others move up: of A, B and C it shows A and B, and once
    // A is invalid, B and C.
    if (chests.size() > k_maxChests) chests.resize(k_maxChests);

    int place = 0;
    for (const auto& chest : chests) CardAt(place++, chest->ItemId(), *_viewPrefab).Setup(chest, *_services);
    KeepFirstCards(place);
}

}  // namespace Veskar::Mirel::Game::Shop
