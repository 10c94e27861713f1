#pragma once

// Knows which tile shows which payout, and makes it.

#include "game/screens/widgets/PayoutItemViews.h"

namespace Veskar::Mirel::Game {
struct IGearIconProvider;
}

namespace Veskar::Mirel::Game::Shop {

class PayoutItemViewProvider final : public Component {
public:
    /// Before a tile is made. The provider outlives its use.
    void Setup(const IGearIconProvider& gearIconProvider) { _gearIconProvider = &gearIconProvider; }

    /// A template. Throws for a kind of payout that the shop does not have.
    const IPayoutItemView& GetItemViewForModel(const IPayoutModel& payout) const;
    void InstantiateAndSetupPayoutView(const IPayoutModel& payout, SceneObject& parent,
                                       const IPayoutItemView& viewTemplate) const;
    void CreatePayoutWidgetForPayoutModelAtTransform(const IPayoutModel& payout, SceneObject& parent) const {
        InstantiateAndSetupPayoutView(payout, parent, GetItemViewForModel(payout));
    }

private:
    BasicCurrencyPayoutView* _goldPayout = nullptr;
    BasicCurrencyPayoutView* _gemPayout = nullptr;
    BasicCurrencyPayoutView* _energyPayout = nullptr;
    BlueprintItemView* _blueprintPayout = nullptr;
    InlineCurrencyPayoutView* _otherCurrencyPayout = nullptr;
    GearItemPayoutView* _gearItemPayout = nullptr;
    const IGearIconProvider* _gearIconProvider = nullptr;

    ORVANE_MEMBERS(PayoutItemViewProvider, (), _goldPayout, _gemPayout, _energyPayout, _blueprintPayout,
                   _otherCurrencyPayout, _gearItemPayout)
};

}  // namespace Veskar::Mirel::Game::Shop
