/*
 * A shop section of gear chest cards that keeps its full list of candidates between refreshes.
 */
#pragma once

// The first two chests that can be bought.

#include "game/screens/shop/ShopSectionView.h"
#include "game/screens/widgets/offers/GearChestOfferView.h"

namespace Veskar::Mirel::Game::Shop {

class GearChestSectionView final : public OfferCardsSectionView {
public:
    // Limits the cards and not the candidates, so a longer list in the settings serves as a
    // reserve.
    static constexpr std::size_t k_maxChests = 2;

    void Setup(const GearChestSectionModel& section, const ShopViewServices& services);
    void RefreshOfferViews() override;

private:
    GearChestOfferView* _viewPrefab = nullptr;
    OfferModels<GearChestOfferModel> _potentialOffers;

    ORVANE_MEMBERS(GearChestSectionView, (OfferCardsSectionView), _viewPrefab)
};

}  // namespace Veskar::Mirel::Game::Shop
