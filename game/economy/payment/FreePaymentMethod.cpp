#include "game/economy/payment/FreePaymentMethod.h"

namespace Veskar::Mirel::Game::Shop {

void FreePaymentMethod::TryPurchase(PaymentSuccessCallback onSuccess, PaymentFailureCallback onFailure, SpendInfo) {
    if (PaymentFailureReasons reason; !CanPurchase(reason)) return Fail(std::move(onFailure), reason, k_notConnected);

    Succeed(std::move(onSuccess));
}

}  // namespace Veskar::Mirel::Game::Shop
