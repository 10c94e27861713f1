#pragma once

// The kinds of phase that an item of the timeline can start. The flock's record lies with the enemies.

#include <memory>
#include <string>
#include <vector>

#include "engine/base/Random.h"
#include "game/combat/drops/StaticDrop.h"
#include "game/combat/enemies/data/EnemyPhaseData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// The sides of the view from which enemies may come.
struct Origin {
    static std::vector<BoundsZone> AllDefault() {
        using enum BoundsZone;
        return {Top, TopRight, TopLeft, Left, Right, Bottom, BottomLeft, BottomRight, Center};
    }

    /// One of its points, of which it needs at least one.
    BoundsZone GetZone() const { return OriginPoints[Random::Index(OriginPoints.size())]; }

    bool IsRandom = false;  // not read
    std::vector<BoundsZone> OriginPoints = AllDefault();

    ORVANE_MEMBERS(Origin, (), IsRandom, OriginPoints)
};

/// A stream of enemies out of the band around the view.
struct RegularEnemyPhaseData : IEnemyPhaseData {
    int MaxAlive = 0;
    int MinAlive = 0;  // kept up at once, from `DelayToMinAlive` on or after there have been more
    bool HasOrigin = false;
    GameplaySequencing::Origin Origin;  // `Center` does not count here
    float DelayToMinAlive = 0;
    Vector2 InnerBoundsOffset{5, 5};
    Vector2 OuterBoundsOffset{10, 10};
    float Duration = 10;
    float SpawnInterval = 0.2f;

    ORVANE_MEMBERS(RegularEnemyPhaseData, (IEnemyPhaseData), MaxAlive, MinAlive, HasOrigin, Origin, DelayToMinAlive,
                   InnerBoundsOffset, OuterBoundsOffset, Duration, SpawnInterval)
};

/// One enemy, which is never culled.
struct SingleEnemyPhaseData : IEnemyPhaseData {
    GameplaySequencing::PositionSourceType PositionSourceType = PositionSourceType::Origin;
    Vector3 Offset;      // from the hero
    Vector3 Position;    // in the world
    std::string SlotId;  // the name of an object with a `TransformSlot`

    ORVANE_MEMBERS(SingleEnemyPhaseData, (IEnemyPhaseData), PositionSourceType, Offset, Position, SlotId)
};

/// Formations that appear beyond the edge of the view and then chase like all others.
struct GroupEnemyPhaseData : IEnemyPhaseData {
    std::unique_ptr<IShapeData> Shape;
    bool HasOrigin = false;
    GameplaySequencing::Origin Origin;  // `Center` is around the hero
    float Duration = 0;
    float SpawnInterval = 0;

    ORVANE_MEMBERS(GroupEnemyPhaseData, (IEnemyPhaseData), Shape, HasOrigin, Origin, Duration, SpawnInterval)
};

struct ObjectivePhaseData : IArenaPhaseData {
    int Index = 0;  // among the arena's objectives
    GameplaySequencing::PositionSourceType PositionSourceType = PositionSourceType::Origin;
    Vector3 Offset;                              // from the hero
    Vector3 Position;                            // in the world
    float MinDistance = 0;                       // from the hero to the chunk that `Slot` clears
    float MaxDistance = 0;                       // not read
    bool DestroyAllEnemiesOnActivation = false;  // only together with the next
    bool ShouldPausePhasesSequencer = false;

    ORVANE_MEMBERS(ObjectivePhaseData, (IArenaPhaseData), Index, PositionSourceType, Offset, Position, MinDistance,
                   MaxDistance, DestroyAllEnemiesOnActivation, ShouldPausePhasesSequencer)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
