#include "game/economy/payment/PaymentMethodBase.h"

#include "game/economy/account/IInventoryProvider.h"
#include "services/connectivityservice/IConnectivityService.h"

namespace Veskar::Mirel::Game::Shop {

bool PaymentMethodBase::CanPurchase(PaymentFailureReasons& reason) const {
    const bool isOnline = _connectivity.ConnectionStatus();
    reason = isOnline ? PaymentFailureReasons::None : PaymentFailureReasons::NotConnectedToInternet;
    return isOnline;
}

void PaymentMethodBase::Succeed(PaymentSuccessCallback onSuccess) const {
    const SaveBatch oneSave(_inventoryProvider);
    if (onSuccess) onSuccess();
}

void PaymentMethodBase::Fail(PaymentFailureCallback onFailure, PaymentFailureReasons reason,
                             const std::string& context) {
    if (onFailure) onFailure(reason, context);
}

std::shared_ptr<const PaymentMethodBase::Callbacks> PaymentMethodBase::Keep(Callbacks latest) {
    std::shared_ptr<Callbacks> kept = _kept.lock();
    if (!kept) _kept = kept = std::make_shared<Callbacks>();
    *kept = std::move(latest);
    return kept;
}

}  // namespace Veskar::Mirel::Game::Shop
