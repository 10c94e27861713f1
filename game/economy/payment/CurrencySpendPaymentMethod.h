#pragma once

#include "game/economy/payment/PaymentMethodBase.h"
#include "game/economy/payment/PaymentMethodModels.h"

namespace Veskar::Mirel::Game::Shop {

/// Takes the price from the inventory, and answers at once. Nobody can afford a negative price: it would be a gift.
class CurrencySpendPaymentMethod : public PaymentMethodBase {
public:
    CurrencySpendPaymentMethod(int index, std::shared_ptr<const CurrencySpendPaymentMethodModel> model,
                               IInventoryProvider& inventoryProvider, const IConnectivityService& connectivity)
        : PaymentMethodBase(index, inventoryProvider, connectivity), _model(std::move(model)) {}

    bool CanPurchase(PaymentFailureReasons& reason) const final;
    void TryPurchase(PaymentSuccessCallback onSuccess, PaymentFailureCallback onFailure,
                     SpendInfo transactionInfo) final;
    bool HasLimit() const final { return _model->IsLimited; }
    int PurchaseLimit() const final { return _model->Limit; }
    int Cooldown() const final { return _model->CooldownTimeSeconds; }

    /// The currency's icon and the price, as rich text.
    std::string GetButtonText() const;

protected:
    /// Runs when the purchase is possible.
    virtual void TryPurchaseInternal(Callbacks callbacks, SpendInfo transactionInfo);
    /// Spends, if the price is still there.
    void ConfirmPurchase(Callbacks callbacks, SpendInfo transactionInfo);

private:
    bool CanAfford() const;
    void Refuse(PaymentFailureCallback onFailure, PaymentFailureReasons reason) const;

    std::shared_ptr<const CurrencySpendPaymentMethodModel> _model;
};

}  // namespace Veskar::Mirel::Game::Shop
