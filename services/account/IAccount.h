#pragma once

#include "engine/base/Task.h"
#include "services/account/BaseData.h"

namespace Veskar::Framework::Account {

/// A section that was fetched belongs to the record of that moment: fetch it again for each use.
struct IAccount : IBufferedDataProvider {
    virtual const std::string& ID() const = 0;

    /// Commits the record and writes it as compact JSON. False, and an empty text, when that fails.
    [[nodiscard]] virtual bool TrySerialize(std::string& json) = 0;
    /// Replaces the record as a whole. A text that gives none leaves the present one as it is.
    [[nodiscard]] virtual bool TryDeserialize(std::string_view json) = 0;

    /// Ends with whether the save succeeded.
    virtual Task<bool> RequestSave(bool local = true, bool remote = true) = 0;
};

struct IAccountService {
    virtual ~IAccountService() = default;
    /// Commits the account's record, then writes it to the stores that are asked for.
    virtual Task<bool> RequestSave(IAccount& account, bool local = true, bool remote = true) = 0;
};

}  // namespace Veskar::Framework::Account
