#include "game/economy/shop/CurrencyOffer.h"

namespace Veskar::Mirel::Game::Shop {

void CurrencyOffer::OnOfferPurchasedSuccessfully(const IPaymentMethod& paidWith) {
    DropClaimedBonus();  // another offer of the same model may have paid it
    ShopOffer::OnOfferPurchasedSuccessfully(paidWith);
    if (DropClaimedBonus()) OnBonusPayoutClaimed.Raise();
}

bool CurrencyOffer::DropClaimedBonus() {
    if (!HasBonusPayoutAvailable() || !_services.BonusProvider.HasClaimedBonusForOfferAlready(ItemId())) return false;

    _payouts->pop_back();
    return true;
}

}  // namespace Veskar::Mirel::Game::Shop
