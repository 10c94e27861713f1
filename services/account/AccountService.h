#pragma once

#include "framework/service/IService.h"
#include "services/account/IAccount.h"

namespace Veskar::Framework::Account {

/// Owns the active account. The game's own service adds `RequestSave`, and tells its start and end through the two
/// `Call...` functions.
template <class T>
class AccountService : public virtual Service::IService, public IAccountService {
public:
    /// Raised for every account that is set, the same one again too, but not for none.
    Event<T&> ActiveGameAccountChanged;
    Event<T&> StartingSave;
    Event<TimeSpan> SaveCompleted;

    /// Null at first.
    const std::shared_ptr<T>& ActiveAccount() const { return _activeAccount; }

    void SetActiveAccount(std::shared_ptr<T> account) {
        // The old account lives until the listeners have let go of it.
        _activeAccount.swap(account);
        OnActiveAccountChanged();
    }

    virtual void OnActiveAccountChanged() {
        if (const std::shared_ptr<T> account = _activeAccount) ActiveGameAccountChanged.Raise(*account);
    }

protected:
    virtual void CallStartingSaveCallback(T& account) { StartingSave.Raise(account); }
    virtual void CallSaveCompletedCallback(TimeSpan elapsed) { SaveCompleted.Raise(elapsed); }

private:
    std::shared_ptr<T> _activeAccount;
};

}  // namespace Veskar::Framework::Account
