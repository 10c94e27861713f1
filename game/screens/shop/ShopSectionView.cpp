/*
 * Keeps a section in step with the shop: `Follow` fills it once and then refreshes it whenever a
 * reported item is one of its own. Card sections reuse a card by its item id, put the wanted ones
 * in front and destroy the rest.
 */
#include "game/screens/shop/ShopSectionView.h"

#include <algorithm>

#include "engine/scene/Copy.h"
#include "engine/ui/Label.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Shop {

void ShopSectionView::SetBannerText(const std::string& text) {
    _bannerRoot->SetActive(!text.empty());
    _bannerLabel->SetText(Translate(text));
}

void ShopSectionView::Follow(const ShopViewServices& services) {
    // Stored before the first refresh, because the sections' `RefreshOfferViews` reads
    // `_services`.
    _services.emplace(services);
    RefreshOfferViews();
    services.OfferUpdater.OnOfferInvalidated.Subscribe(
        this, [this](const std::string& itemId) { RefreshOffersIfRequired({itemId}); });
    services.OfferUpdater.OnOffersUpdated.Subscribe(this, &ShopSectionView::RefreshOffersIfRequired);
}

void ShopSectionView::RefreshOffersIfRequired(const ItemIds& itemIds) {
    if (std::ranges::any_of(itemIds, [this](const std::string& id) { return _itemIds.contains(id); }))
        RefreshOfferViews();
}

ShopOfferView& OfferCardsSectionView::PlaceCard(int place, const std::string& itemId, const ShopOfferView& viewPrefab) {
    Ref<ShopOfferView>& card = _offersDisplayedInView[itemId];
    // An id that is new here gets an empty entry from the lookup above. A destroyed card keeps its
    // entry, so an offer that returns needs a new copy.
    if (!card || card->GetObject().IsDestroyed()) {
        card = Instantiate(viewPrefab, _offerRoot.Get());
        card->GetObject().SetName(itemId);
    }
    card->GetObject().SetSiblingIndex(place);
    return *card;
}

// Relies on `PlaceCard` having put the wanted cards at places 0 to `count` - 1; a count of 0
// removes them all.
void OfferCardsSectionView::KeepFirstCards(int count) {
    while (_offerRoot->ChildCount() > count) _offerRoot->Child(count).Destroy();
}

}  // namespace Veskar::Mirel::Game::Shop
