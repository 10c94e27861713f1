#include "game/screens/shop/ShopSectionView.h"

#include "engine/scene/Copy.h"
#include "engine/ui/Label.h"
#include "player/localisation/Translate.h"

namespace Veskar::Mirel::Game::Shop {

void ShopSectionView::SetBannerText(const std::string& text) {
    _bannerRoot->SetActive(!text.empty());
    _bannerLabel->SetText(Translate(text));
}

void OfferCardsSectionView::Begin(const ShopSectionModel& section, const ShopViewServices& services) {
    _services.emplace(services);
    RefreshOfferViews();
    SetBannerText(section.HasHeading ? section.Heading : "");
    services.OfferUpdater.OnOfferInvalidated.Subscribe(this, &OfferCardsSectionView::LocateAndRemoveOffer);
    services.OfferUpdater.OnOffersUpdated.Subscribe(this, &OfferCardsSectionView::RefreshOffersIfRequired);
}

ShopOfferView& OfferCardsSectionView::PlaceCard(int place, const std::string& itemId, const ShopOfferView& viewPrefab) {
    Ref<ShopOfferView>& card = _offersDisplayedInView[itemId];
    if (!card || card->GetObject().IsDestroyed()) {
        card = Instantiate(viewPrefab, _offerRoot.Get());
        card->GetObject().SetName(itemId);
    }
    card->GetObject().SetSiblingIndex(place);
    return *card;
}

void OfferCardsSectionView::KeepFirstCards(int count) {
    while (_offerRoot->ChildCount() > count) _offerRoot->Child(count).Destroy();
}

void OfferCardsSectionView::LocateAndRemoveOffer(const std::string& itemId) {
    const auto entry = _offersDisplayedInView.extract(itemId);
    if (entry && entry.mapped()) entry.mapped()->GetObject().Destroy();
}

void OfferCardsSectionView::RefreshOffersIfRequired(const ItemIds& itemIds) {
    if (std::ranges::any_of(itemIds, [this](const std::string& id) { return HasPotentialOffer(id); }))
        RefreshOfferViews();
}

}  // namespace Veskar::Mirel::Game::Shop
