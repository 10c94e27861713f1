#pragma once

// The second timeline of an arena: what it lays out for the hero besides what enemies leave.

#include <memory>
#include <vector>

#include "game/arena/actions/ActionData.h"
#include "game/arena/objectives/data/SequenceItem.h"
#include "game/combat/drops/StaticDrop.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

struct IDropPhaseData : IPositionPhaseData {
    virtual ~IDropPhaseData() = default;

    std::vector<DropWithChanceData> DropsWithChance;

    ORVANE_MEMBERS(IDropPhaseData, (IPositionPhaseData), DropsWithChance)
};

/// Places its drops once.
struct DefaultDropPhaseData : IDropPhaseData {
    ORVANE_MEMBERS(DefaultDropPhaseData, (IDropPhaseData))
};

/// Places them again and again while fewer than `MaxAlive` of them lie about.
struct IntervalDropPhaseData : IDropPhaseData {
    float Duration = 0;  // it ends when it has placed nothing for so many seconds
    float SpawnInterval = 0;
    int MaxAlive = 0;

    ORVANE_MEMBERS(IntervalDropPhaseData, (IDropPhaseData), Duration, SpawnInterval, MaxAlive)
};

struct DropSequenceItem : SequenceItem {
    std::vector<std::unique_ptr<IDropPhaseData>> Spawns;

    ORVANE_MEMBERS(DropSequenceItem, (SequenceItem), Spawns)
};

struct DropSequenceData : Asset {
    /// Throws, naming each, if its items are out of order or its phases hold indices beyond `Drops`.
    void OnLoaded() override;

    std::vector<DropData*> Drops;            // phases name them by their place
    std::vector<DropSequenceItem> Sequence;  // by time
    WeightedActions Actions;                 // on offer at the ground's action slots

    ORVANE_MEMBERS(DropSequenceData, (Asset), Drops, Sequence, Actions)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {
using GameplaySequencing::DropSequenceData;
}
