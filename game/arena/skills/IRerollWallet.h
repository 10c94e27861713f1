#pragma once

#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game {

/// What re-rolls are paid from: the player's own money, not what he has gathered in this run.
struct IRerollWallet {
    virtual ~IRerollWallet() = default;
    virtual int GetQuantity(CurrencyType type) const = 0;
    /// Takes all of it, or nothing.
    [[nodiscard]] virtual bool TrySpend(CurrencyType type, int cost) = 0;
};

}  // namespace Veskar::Mirel::Game
