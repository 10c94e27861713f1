#pragma once

// The account service as the game's rules know it: `ActiveAccount()`, null until the start-up has loaded one;
// `ActiveGameAccountChanged`; the inventory; and the one path that every save takes. Where a save goes is left to
// `GameAccountService`, which stands above the rules because a new account needs their data.

#include "game/economy/account/GameAccount.h"
#include "game/economy/account/IInventoryProvider.h"
#include "services/account/AccountService.h"

namespace Veskar::Mirel::Game {

class ActiveAccountService : public Framework::Account::AccountService<GameAccount>,
                             public IInventoryProvider,
                             public Referable {
public:
    bool IsReady() const { return ActiveAccount() != nullptr; }
    CurrencyInventory* Inventory() final { return IsReady() ? &ActiveAccount()->Inventory : nullptr; }

    /// The device is written inside the call, or at the end of an open `SaveBatch`. False when the cloud did not take
    /// the save, and for an account that has been replaced: it would overwrite its successor.
    Task<bool> RequestSave(Framework::Account::IAccount& account, bool local = true, bool remote = true) final;

    void BeginSaveBatch() final { ++_openBatches; }
    void EndSaveBatch() final;

protected:
    /// Writes the committed record of the active account.
    virtual Task<bool> Store(std::shared_ptr<BaseData> data, bool local, bool remote) = 0;

private:
    struct BatchedSave {
        bool IsLocal = false;
        bool IsRemote = false;
        TaskSource<bool> Outcome;
    };

    Task<bool> Save(bool local, bool remote);
    Task<> SaveBatched(BatchedSave save);

    int _openBatches = 0;
    std::optional<BatchedSave> _batchedSave;
};

}  // namespace Veskar::Mirel::Game
