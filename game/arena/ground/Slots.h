#pragma once

// Markers that designers place in chunks, objectives and scenes. Each stands for the place of its object.

#include <string>

#include "engine/assets/Asset.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game::Drops::Slots {

/// Where work for the squad appears: a turret, a quarry, vines.
struct ActionSlot final : Component {
    bool IsRandom = true;     ///< takes any action of the arena in place of `Action`
    Asset* Action = nullptr;  ///< the data of a squad action

    ORVANE_MEMBERS(ActionSlot, (), IsRandom, Action)
};

/// Where a squad beacon may land.
struct SquadSpawnSlot final : Component {
    ORVANE_MEMBERS(SquadSpawnSlot, ())
};

/// A place that is found by the name of its object.
struct TransformSlot final : Component {
    ORVANE_MEMBERS(TransformSlot, ())
};

/// Where the rewards of an objective land.
struct RewardSlot final : Component {
    std::string ID;

    ORVANE_MEMBERS(RewardSlot, (), ID)
};

}  // namespace Veskar::Mirel::Game::Drops::Slots

namespace Veskar::Mirel::Game {
using Drops::Slots::ActionSlot;
using Drops::Slots::RewardSlot;
using Drops::Slots::SquadSpawnSlot;
using Drops::Slots::TransformSlot;
}  // namespace Veskar::Mirel::Game
