#pragma once

// The two ways to pay for an offer that is put together in code. Neither asks for a confirmation.

#include "game/economy/payment/AdWatchPaymentMethod.h"
#include "game/economy/payment/CurrencySpendPaymentMethod.h"
#include "game/economy/payment/IPaymentMethodFactory.h"

namespace Veskar::Mirel::Game::Shop {

std::shared_ptr<CurrencySpendPaymentMethod> PayWithCurrency(IPaymentMethodFactory& factory, CurrencyType currency,
                                                            int cost);
std::shared_ptr<AdWatchPaymentMethod> PayWithAdvert(IPaymentMethodFactory& factory, std::string placementId);

}  // namespace Veskar::Mirel::Game::Shop
