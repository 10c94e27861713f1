#pragma once

// What enemies know of the arena's timeline: that a phase spawns them, and that a flock flies straight on.

#include <cmath>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Vector.h"
#include "game/common/view/SpawnBounds.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

struct IArenaPhaseData {
    virtual ~IArenaPhaseData() = default;

    bool ShouldBeCulled = true;  // the enemies that it spawns are handed to its culling controller

    ORVANE_MEMBERS(IArenaPhaseData, (), ShouldBeCulled)
};

struct IEnemyPhaseData : IArenaPhaseData {
    int EnemyIndex = 0;  // among the arena's enemies

    ORVANE_MEMBERS(IEnemyPhaseData, (IArenaPhaseData), EnemyIndex)
};

/// A formation.
struct IShapeData {
    virtual ~IShapeData() = default;
    virtual std::vector<Vector3> GetPositions(Vector3 center) const = 0;
    /// How far its members reach from the centre, along x and z.
    Vector2 GetBounds() const {
        Vector2 reach;
        for (const Vector3 member : GetPositions({})) reach = Max(reach, {std::abs(member.x), std::abs(member.z)});
        return reach;
    }
};

/// Formations that cross the view towards where the hero stood when they came.
struct FlockEnemyPhaseData : IEnemyPhaseData {
    std::unique_ptr<IShapeData> Shape;
    bool IsRandom = false;                 // not read
    std::string TargetID;                  // not read
    std::vector<BoundsZone> OriginPoints;  // none: any side
    float Duration = 0;
    float SpawnInterval = 0;

    ORVANE_MEMBERS(FlockEnemyPhaseData, (IEnemyPhaseData), Shape, IsRandom, TargetID, OriginPoints, Duration,
                   SpawnInterval)
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing
