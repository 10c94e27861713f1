#pragma once

#include "game/economy/payment/IPaymentMethod.h"

namespace Veskar::Mirel::Game::PlayOn {

/// The price of playing on, as its popup shows it.
struct IPlayOnService {
    virtual ~IPlayOnService() = default;

    virtual int Cost() const = 0;
    virtual CurrencyType Type() const = 0;
    /// Also false offline, where nothing can be bought.
    virtual bool PlayerHasEnoughCurrency(Shop::PaymentFailureReasons& reason) const = 0;
};

}  // namespace Veskar::Mirel::Game::PlayOn
