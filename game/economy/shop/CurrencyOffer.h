#pragma once

#include "game/economy/shop/ShopOffer.h"

namespace Veskar::Mirel::Game::Shop {

/// An amount of one currency. Its bonus is the second payout, until the player has had it.
class CurrencyOffer final : public ShopOffer {
public:
    using ShopOffer::ShopOffer;

    bool HasBonusPayoutAvailable() const { return Payouts().size() > 1; }

    Event<> OnBonusPayoutClaimed;

private:
    void OnOfferPurchasedSuccessfully(const IPaymentMethod& paidWith) override;
    /// False when there was none to drop.
    bool DropClaimedBonus();
};

}  // namespace Veskar::Mirel::Game::Shop
