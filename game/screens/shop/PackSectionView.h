#pragma once

// The packs that can be bought, one at a time and the last first. The arrows go round, and the pack's title is the
// section's banner. Without a pack the section is hidden.

#include "game/screens/shop/ShopSectionView.h"

namespace Veskar::Mirel::Game::Shop {

class PackOfferView;

class PackSectionView final : public ShopSectionView {
public:
    void Setup(const PackSectionModel& section, const ShopViewServices& services);
    void RefreshOfferViews() override;

    void OnWake() override;

private:
    void NextOfferPressed() { UpdateShownPack(_displayedOfferIndex + 1); }
    void PreviousOfferPressed() { UpdateShownPack(_displayedOfferIndex + _validOffers.size() - 1); }
    void UpdateShownPack(std::size_t index);

    Ref<SceneObject> _navigationButtonsRoot;
    Ref<Button> _nextButton;
    Ref<Button> _previousButton;
    Ref<PackOfferView> _packOfferView;

    OfferModels<PackOfferModel> _potentialOffers;
    Offers<ShopOffer> _validOffers;
    std::size_t _displayedOfferIndex = 0;

    ORVANE_MEMBERS(PackSectionView, (ShopSectionView), _navigationButtonsRoot, _nextButton, _previousButton,
                   _packOfferView)
};

}  // namespace Veskar::Mirel::Game::Shop
