/*
 * A shop section whose cards are currency offers, with the candidates kept apart from what is
 * shown.
 */
#pragma once

#include "game/screens/shop/ShopSectionView.h"
#include "game/screens/widgets/offers/CurrencyOfferView.h"

namespace Veskar::Mirel::Game::Shop {

class CurrencySectionView final : public OfferCardsSectionView {
public:
    void Setup(const CurrencySectionModel& section, const ShopViewServices& services);
    void RefreshOfferViews() override;

private:
    // The template that is copied for each new card.
    CurrencyOfferView* _viewPrefab = nullptr;
    // Every candidate, valid or not, since each refresh filters them again.
    OfferModels<CurrencyOfferModel> _potentialOffers;

    ORVANE_MEMBERS(CurrencySectionView, (OfferCardsSectionView), _viewPrefab)
};

}  // namespace Veskar::Mirel::Game::Shop
