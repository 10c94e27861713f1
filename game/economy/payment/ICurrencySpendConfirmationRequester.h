#pragma once

#include <functional>

#include "engine/base/Ref.h"
#include "game/economy/payment/IPayoutModel.h"

namespace Veskar::Framework::Flow {
struct IFlowStack;
}

namespace Veskar::Mirel::Game::Shop {

class CurrencySpendWithConfirmationPaymentMethod;

/// What the player is shown before a price is taken.
struct CurrencySpendConfirmationModel {
    /// The one that will spend. It lives as long as the callbacks of its request do.
    const CurrencySpendWithConfirmationPaymentMethod* PaymentMethod = nullptr;
    std::string ImagePath;                      // empty for an offer without a picture
    std::shared_ptr<const PayoutList> Payouts;  // the offer's own list, which loses a bonus once that is claimed
};

struct ICurrencySpendConfirmationRequester {
    virtual ~ICurrencySpendConfirmationRequester() = default;

    /// Exactly one of the callbacks runs, when the player answers.
    virtual void RequestCurrencySpendConfirmation(const CurrencySpendConfirmationModel& modelToConfirm,
                                                  std::function<void()> onSpendConfirmed,
                                                  std::function<void()> onSpendDeclined) = 0;
    /// Where the question is asked. The shop screen gives its own each time it attaches.
    virtual void SetFlowStack(Ref<Framework::Flow::IFlowStack> flowStack) = 0;
};

}  // namespace Veskar::Mirel::Game::Shop
