#pragma once

#include "services/account/AccountService.h"
#include "services/account/BaseGameAccount.h"

namespace Veskar::Framework::Account {

template <class Record = BaseData>
struct TestAccount : BaseGameAccount<Record> {
    explicit TestAccount(IAccountService& service) : BaseGameAccount<Record>(service, "Ada") {}
    void LinkAccess() override { ++Links; }
    using BaseGameAccount<Record>::Data;

    int Links = 0;
};

/// A save lasts until the test ends it.
struct TestAccountService : AccountService<IAccount> {
    Task<bool> RequestSave(IAccount& account, bool, bool) override {
        CallStartingSaveCallback(account);
        const bool isSaved = co_await Outcome.GetTask();
        CallSaveCompletedCallback({});
        co_return isSaved;
    }

    TaskSource<bool> Outcome;
};

}  // namespace Veskar::Framework::Account
