#pragma once

#include "game/economy/account/CurrencyInventory.h"
#include "game/economy/account/SaveBatch.h"

namespace Veskar::Mirel::Game {

/// What a payment or a payout needs of the account: its currencies, and one save for all that follows from a change.
struct IInventoryProvider : ISaveBatcher {
    /// Of the active account, so not to be kept. Null while there is none.
    virtual CurrencyInventory* Inventory() = 0;
};

}  // namespace Veskar::Mirel::Game
