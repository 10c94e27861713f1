#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game::Shop {

/// One thing that an offer gives. The kinds are the shop's.
struct IPayoutModel {
    virtual ~IPayoutModel() = default;

    virtual int GetQuantity() const = 0;

    std::string Type;  // names the kind in remote settings
    ORVANE_MEMBERS(IPayoutModel, (), Type)
};

using PayoutList = std::vector<std::shared_ptr<IPayoutModel>>;

}  // namespace Veskar::Mirel::Game::Shop
