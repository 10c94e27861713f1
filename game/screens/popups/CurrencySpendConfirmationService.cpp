/*
 * Turns a request to confirm a spend into a popup state on the current flow stack, which from then
 * on holds both callbacks.
 */
#include "game/screens/popups/CurrencySpendConfirmationService.h"

#include "game/screens/popups/CurrencyPurchaseConfirmationPopup.h"

namespace Veskar::Mirel::Game::Shop {

void CurrencySpendConfirmationService::RequestCurrencySpendConfirmation(
    const CurrencySpendConfirmationModel& modelToConfirm, std::function<void()> onSpendConfirmed,
    std::function<void()> onSpendDeclined) {
    // The answer comes here before the call returns. The callback is called unchecked, so it must
    // not be empty.
    if (!_flowStack) return onSpendDeclined();

    _flowStack->Push(std::make_shared<MainMenu::UI::FSCurrencyPurchaseConfirmationPopup>(
        modelToConfirm, std::move(onSpendConfirmed), std::move(onSpendDeclined)));
}

}  // namespace Veskar::Mirel::Game::Shop
