/*
 * Shows a single pack out of the valid ones and lets two buttons step through them. Each refresh
 * replaces the list and then looks for the pack that was on display, so the index is always set
 * again through `UpdateShownPack`.
 */
#include "game/screens/shop/PackSectionView.h"

#include <algorithm>

#include "engine/ui/controls/Button.h"
#include "game/economy/shop/ShopOffer.h"
#include "game/screens/widgets/offers/PackOfferView.h"

namespace Veskar::Mirel::Game::Shop {

void PackSectionView::Setup(const PackSectionModel& section, const ShopViewServices& services) {
    _potentialOffers = section.Packs;
    Begin(_potentialOffers, services);
}

void PackSectionView::RefreshOfferViews() {
    // The id is kept because the old index may point to a different pack in the new list.
    const std::string shown = _validOffers.empty() ? "" : _validOffers[_displayedOfferIndex]->ItemId();
    _validOffers = _services->OfferProvider.GetValidPackOffers(_potentialOffers);
    GetObject().SetActive(!_validOffers.empty());
    // `UpdateShownPack` takes a remainder by the list's size, so it must not be reached with an
    // empty list.
    if (_validOffers.empty()) return;

    // A pack that comes back must not slip under the finger that is about to buy another.
    const auto stays = std::ranges::find(_validOffers, shown, &ShopOffer::ItemId);
    _navigationButtonsRoot->SetActive(_validOffers.size() > 1);
    UpdateShownPack(stays == _validOffers.end() ? _validOffers.size() - 1 : stays - _validOffers.begin());
}

void PackSectionView::OnWake() {
    _nextButton->OnClick().Subscribe(this, &PackSectionView::NextOfferPressed);
    _previousButton->OnClick().Subscribe(this, &PackSectionView::PreviousOfferPressed);
}

void PackSectionView::UpdateShownPack(std::size_t index) {
    // With three packs, next from 2 passes 3 and gives 0, while previous from 0 passes 2. Adding
    // the size before taking 1 keeps the unsigned index from wrapping below zero.
    _displayedOfferIndex = index % _validOffers.size();
    const auto& offer = _validOffers[_displayedOfferIndex];
    _packOfferView->Setup(offer, *_services);
    SetBannerText(offer->Model().TitleLabel);
}

}  // namespace Veskar::Mirel::Game::Shop
