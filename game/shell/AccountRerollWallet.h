#pragma once

#include "game/arena/skills/IRerollWallet.h"
#include "game/economy/account/IInventoryProvider.h"

namespace Veskar::Mirel::Game {

/// Pays re-rolls from the active account, and is empty while there is none. The end of the run saves what was spent.
class AccountRerollWallet final : public IRerollWallet {
public:
    explicit AccountRerollWallet(IInventoryProvider& account) : _account(account) {}

    int GetQuantity(CurrencyType type) const override {
        const CurrencyInventory* inventory = _account.Inventory();
        return inventory ? inventory->GetQuantity(type) : 0;
    }
    bool TrySpend(CurrencyType type, int cost) override {
        CurrencyInventory* inventory = _account.Inventory();
        return inventory && inventory->TrySpendQuantity(type, cost, {CurrencyChangeReason::Spend, "", 1});
    }

private:
    IInventoryProvider& _account;
};

}  // namespace Veskar::Mirel::Game
