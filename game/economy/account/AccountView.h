#pragma once

#include "services/account/BaseData.h"

namespace Veskar::Mirel::Game {

/// Owns the keys of one area of the account. It reads and writes the record at once, and never saves it.
class AccountView {
public:
    explicit AccountView(Framework::Account::IBufferedDataProvider& account) : _account(account) {}
    AccountView(const AccountView&) = delete;

protected:
    Framework::Account::IBufferedDataProvider& _account;
};

}  // namespace Veskar::Mirel::Game
