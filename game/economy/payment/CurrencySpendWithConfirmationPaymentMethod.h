#pragma once

#include "game/economy/payment/CurrencySpendPaymentMethod.h"
#include "game/economy/payment/ICurrencySpendConfirmationRequester.h"

namespace Veskar::Mirel::Game::Shop {

/// Takes the price only when the player has confirmed it. The answer goes to the latest attempt.
class CurrencySpendWithConfirmationPaymentMethod final : public CurrencySpendPaymentMethod {
public:
    CurrencySpendWithConfirmationPaymentMethod(int index, std::shared_ptr<const CurrencySpendPaymentMethodModel> model,
                                               IInventoryProvider& inventoryProvider,
                                               const IConnectivityService& connectivity,
                                               ICurrencySpendConfirmationRequester& confirmationRequester)
        : CurrencySpendPaymentMethod(index, std::move(model), inventoryProvider, connectivity),
          _confirmationRequester(confirmationRequester) {}

    void SetConfirmationModel(CurrencySpendConfirmationModel model) { _confirmationModel = std::move(model); }

private:
    void TryPurchaseInternal(Callbacks callbacks, SpendInfo transactionInfo) override;

    ICurrencySpendConfirmationRequester& _confirmationRequester;
    CurrencySpendConfirmationModel _confirmationModel;
};

}  // namespace Veskar::Mirel::Game::Shop
