#pragma once

#include "game/economy/payment/PaymentMethodBase.h"
#include "game/economy/payment/PaymentMethodModels.h"

namespace Veskar::Mirel::Game::Shop {

/// Asks for nothing but a connection, and answers at once.
class FreePaymentMethod final : public PaymentMethodBase {
public:
    FreePaymentMethod(int index, std::shared_ptr<const FreePaymentMethodModel> model,
                      IInventoryProvider& inventoryProvider, const IConnectivityService& connectivity)
        : PaymentMethodBase(index, inventoryProvider, connectivity), _model(std::move(model)) {}

    void TryPurchase(PaymentSuccessCallback onSuccess, PaymentFailureCallback onFailure, SpendInfo) override;
    bool HasLimit() const override { return _model->IsLimited; }
    int PurchaseLimit() const override { return _model->Limit; }
    int Cooldown() const override { return _model->CooldownTimeSeconds; }

private:
    std::shared_ptr<const FreePaymentMethodModel> _model;
};

}  // namespace Veskar::Mirel::Game::Shop
