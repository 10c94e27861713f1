#pragma once

#include <span>

#include "game/arena/ground/Slots.h"

namespace Veskar::Mirel::Game {

/// Is told of action slots as they come into the arena and before they leave it, while they still stand in their place.
struct ISquadActionService {
    virtual ~ISquadActionService() = default;

    virtual void RequestSpawn(std::span<const Ref<ActionSlot>> slots) = 0;
    virtual void RequestRemove(std::span<const Ref<ActionSlot>> slots) = 0;
};

}  // namespace Veskar::Mirel::Game
