#pragma once

#include <cstdint>

#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game::Squads {

/// A job for which a trooper leaves the formation. The class of the record selects the code that carries it out.
struct IAbilityData {
    virtual ~IAbilityData() = default;

    std::uint32_t Priority = 0;  // the lower wins

    ORVANE_MEMBERS(IAbilityData, (), Priority)
};

}  // namespace Veskar::Mirel::Game::Squads
