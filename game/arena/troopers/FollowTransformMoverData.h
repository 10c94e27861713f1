#pragma once

// Where a trooper walks in the formation, and how he gets there.

#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game::Squads {

/// Authored data holds the names as they are spelt. Asking for `Undefined` means any type.
enum class FormationSlotType { Aggresive, Defensive, Netural, Undefined, Heal };
ORVANE_ENUM(FormationSlotType, Aggresive, Defensive, Netural, Undefined, Heal)

struct FollowTransformMoverData {
    Vector2 Speed;                    // metres a second; each trooper draws his own between the two
    float SlowDownSpeedModifier = 0;  // the share of it that he keeps within `SlowdownDistance`
    FormationSlotType MovementSlotType = FormationSlotType::Aggresive;
    float StopDistance = 2;
    float SlowdownDistance = 10;
    float MaxDegreesDelta = 5;      // the most that his figure turns in a frame
    float MaxDistanceDelta = 0.5f;  // the most that his direction changes in a physics step
    bool ShouldAvoidDamageZone = false;
    float EvadeDistanceFromEnemies = 0;  // and from their traps
    float EvadeSpeed = 0;

    ORVANE_MEMBERS(FollowTransformMoverData, (), Speed, SlowDownSpeedModifier, MovementSlotType, StopDistance,
                   SlowdownDistance, MaxDegreesDelta, MaxDistanceDelta, ShouldAvoidDamageZone, EvadeDistanceFromEnemies,
                   EvadeSpeed)
};

}  // namespace Veskar::Mirel::Game::Squads
