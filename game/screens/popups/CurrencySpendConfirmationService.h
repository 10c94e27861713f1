#pragma once

#include "framework/flow/IFlowStack.h"
#include "framework/service/IService.h"
#include "game/economy/payment/ICurrencySpendConfirmationRequester.h"

namespace Veskar::Mirel::Game::Shop {

/// Asks with a popup. It lives as long as the application, and its stack only as long as a scene: while there is none,
/// nobody can be asked, and a spend is declined at once.
class CurrencySpendConfirmationService final : public Framework::Service::IService,
                                               public ICurrencySpendConfirmationRequester {
public:
    void RequestCurrencySpendConfirmation(const CurrencySpendConfirmationModel& modelToConfirm,
                                          std::function<void()> onSpendConfirmed,
                                          std::function<void()> onSpendDeclined) override;
    void SetFlowStack(Ref<Framework::Flow::IFlowStack> flowStack) override { _flowStack = flowStack; }

private:
    Ref<Framework::Flow::IFlowStack> _flowStack;
};

}  // namespace Veskar::Mirel::Game::Shop
