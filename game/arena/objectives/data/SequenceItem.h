#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/combat/enemies/data/EnemyPhaseData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// An entry of a timeline.
struct SequenceItem {
    std::string name;     // a label for whoever edits the file
    float Timestamp = 0;  // seconds from the start of its timeline

    ORVANE_MEMBERS(SequenceItem, (), name, Timestamp)
};

/// Of the enemies that an objective calls. Its timeline starts when it is activated.
struct ObjectiveSequenceItem : SequenceItem {
    bool DestroyAllEnemiesOnPhaseStart = false;
    bool UseObjectiveAsSpawnOrigin = false;  // around the reward slot "RewardSlot01" instead of around the player
    std::vector<std::shared_ptr<IEnemyPhaseData>> Spawns;

    ORVANE_MEMBERS(ObjectiveSequenceItem, (SequenceItem), DestroyAllEnemiesOnPhaseStart, UseObjectiveAsSpawnOrigin,
                   Spawns)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
