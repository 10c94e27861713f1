/*
 * Takes a price in currency in two stages, with a check at the attempt and another at the moment
 * of spending. `TryPurchase` hands a possible purchase to the virtual `TryPurchaseInternal`, which
 * here goes straight on to `ConfirmPurchase`; a derived class can put a wait between the two.
 */
#include "game/economy/payment/CurrencySpendPaymentMethod.h"

#include "engine/reflect/Enums.h"
#include "game/common/utils/PriceText.h"
#include "game/economy/account/IInventoryProvider.h"

namespace Veskar::Mirel::Game::Shop {

bool CurrencySpendPaymentMethod::CanPurchase(PaymentFailureReasons& reason) const {
    // The base is asked first, so its reason is the one reported when the funds are missing too.
    if (!PaymentMethodBase::CanPurchase(reason)) return false;
    if (CanAfford()) return true;

    reason = PaymentFailureReasons::NotEnoughCurrency;
    return false;
}

void CurrencySpendPaymentMethod::TryPurchase(PaymentSuccessCallback onSuccess, PaymentFailureCallback onFailure,
                                             SpendInfo transactionInfo) {
    if (PaymentFailureReasons reason; !CanPurchase(reason)) return Refuse(std::move(onFailure), reason);

    TryPurchaseInternal({std::move(onSuccess), std::move(onFailure)}, std::move(transactionInfo));
}

std::string CurrencySpendPaymentMethod::GetButtonText() const {
    return PriceText(_model->CurrencyType, _model->Cost);
}

void CurrencySpendPaymentMethod::TryPurchaseInternal(Callbacks callbacks, SpendInfo transactionInfo) {
    ConfirmPurchase(std::move(callbacks), std::move(transactionInfo));
}

void CurrencySpendPaymentMethod::ConfirmPurchase(Callbacks callbacks, SpendInfo transactionInfo) {
    // The balance may have dropped since the first check if a derived class waited for the player.
    if (!CanAfford()) return Refuse(std::move(callbacks.OnFailure), PaymentFailureReasons::NotEnoughCurrency);

    // Analytics knows the price by this name, whatever the currency.
    transactionInfo.Parameters.Set("gems_spent", _model->Cost);
    // Captures by reference, so `Succeed` has to run this before it returns. The price goes first:
    // with 100 held and a cost of 30, `OnSuccess` already finds 70.
    Succeed([&] {
        _inventoryProvider.Inventory()->ModifyQuantity(_model->CurrencyType, -_model->Cost, transactionInfo);
        if (callbacks.OnSuccess) callbacks.OnSuccess();
    });
}

bool CurrencySpendPaymentMethod::CanAfford() const {
    const CurrencyInventory* inventory = _inventoryProvider.Inventory();
    // A price of 0 passes even with nothing held. No inventory counts as not affordable, which is
    // what lets `ConfirmPurchase` use the pointer untested.
    return inventory && _model->Cost >= 0 && inventory->GetQuantity(_model->CurrencyType) >= _model->Cost;
}

void CurrencySpendPaymentMethod::Refuse(PaymentFailureCallback onFailure, PaymentFailureReasons reason) const {
    const bool isOffline = reason == PaymentFailureReasons::NotConnectedToInternet;
    Fail(std::move(onFailure), reason,
         isOffline ? k_notConnected : "Not Enough Currency: " + EnumName(_model->CurrencyType));
}

}  // namespace Veskar::Mirel::Game::Shop
