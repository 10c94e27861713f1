/*
 * Puts the player's confirmation between the first check and the spending. Only a confirmed answer
 * reaches `ConfirmPurchase`; a declined one fails as cancelled.
 */
#include "game/economy/payment/CurrencySpendWithConfirmationPaymentMethod.h"

namespace Veskar::Mirel::Game::Shop {

void CurrencySpendWithConfirmationPaymentMethod::TryPurchaseInternal(Callbacks callbacks, SpendInfo transactionInfo) {
    const auto self = Share(this);
    const auto kept = Keep(std::move(callbacks));
    // Hands over copies and holds `self`, as the answer may come after this method has returned.
    const auto confirmed = [self, kept, transactionInfo] { self->ConfirmPurchase(*kept, transactionInfo); };
    const auto declined = [kept] {
        Fail(kept->OnFailure, PaymentFailureReasons::CurrencySpendCancelled, "The User closed the confirmation popup");
    };
    _confirmationRequester.RequestCurrencySpendConfirmation(_confirmationModel, confirmed, declined);
}

}  // namespace Veskar::Mirel::Game::Shop
