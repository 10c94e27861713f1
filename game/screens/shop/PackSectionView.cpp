#include "game/screens/shop/PackSectionView.h"

#include "engine/ui/controls/Button.h"
#include "game/economy/shop/ShopOffer.h"
#include "game/screens/widgets/offers/PackOfferView.h"

namespace Veskar::Mirel::Game::Shop {

void PackSectionView::Setup(const PackSectionModel& section, const ShopViewServices& services) {
    _potentialOffers = section.Packs;
    _services.emplace(services);
    services.OfferUpdater.OnOfferInvalidated.Subscribe(this, &PackSectionView::RefreshIfIdIsInOffers);
    RefreshOfferViews();
}

void PackSectionView::RefreshOfferViews() {
    _validOffers = _services->OfferProvider.GetValidPackOffers(_potentialOffers);
    if (_validOffers.empty()) return GetObject().Destroy();

    _navigationButtonsRoot->SetActive(_validOffers.size() > 1);
    UpdateShownPack(_validOffers.size() - 1);
}

void PackSectionView::OnWake() {
    _nextButton->OnClick().Subscribe(this, &PackSectionView::NextOfferPressed);
    _previousButton->OnClick().Subscribe(this, &PackSectionView::PreviousOfferPressed);
}

void PackSectionView::UpdateShownPack(std::size_t index) {
    _displayedOfferIndex = index % _validOffers.size();
    const auto& offer = _validOffers[_displayedOfferIndex];
    _packOfferView->Setup(offer, *_services);
    SetBannerText(offer->Model().TitleLabel);
}

void PackSectionView::RefreshIfIdIsInOffers(const std::string& itemId) {
    if (std::ranges::any_of(_validOffers, [&](const auto& offer) { return offer->ItemId() == itemId; }))
        RefreshOfferViews();
}

}  // namespace Veskar::Mirel::Game::Shop
