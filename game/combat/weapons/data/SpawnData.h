#pragma once

// Where a shot appears, and which way it faces then.

#include "game/combat/weapons/data/FlightData.h"

namespace Veskar::Mirel::Game::Weapons::Data::Spawn {

struct ISpawnData {
    virtual ~ISpawnData() = default;
};

/// At the holder.
struct DefaultSpawnData : ISpawnData {
    ORVANE_MEMBERS(DefaultSpawnData, ())
};

/// Only a shot that is based on the character faces the way he does: of the others' base, just the pitch is kept.
struct OriginSpawnData : ISpawnData {
    Vector3 PositionOffset;                    // along the axes of the base
    bool IsTransformProjectileBased = false;   // the base is the weapon's `ProjectileOrigin`
    bool IsBasedOnCharacterTransform = false;  // the base is the holder's `ChildTransform`
    bool IsRotationIndependent = false;        // the shot stays turned as it was

    ORVANE_MEMBERS(OriginSpawnData, (), PositionOffset, IsTransformProjectileBased, IsBasedOnCharacterTransform,
                   IsRotationIndependent)
};

/// On a target picked by chance.
struct RandomSpawnData : ISpawnData {
    Vector3 Offset;       // along the target's axes
    bool Parent = false;  // not read

    ORVANE_MEMBERS(RandomSpawnData, (), Offset, Parent)
};

/// Can be authored, but no shot is placed by it.
struct RandomAroundSpawnData : ISpawnData {
    Vector2 Angles;
    int MinRange = 0;
    int MaxRange = 0;

    ORVANE_MEMBERS(RandomAroundSpawnData, (), Angles, MinRange, MaxRange)
};

/// What shots that fan out have in common.
struct FanSpawnData : ISpawnData {
    /// Then shots start at the holder himself while that target is behind him.
    bool MindsNearestTarget() const;

    std::unique_ptr<Weapon::ITargetData> SpawnTarget;  // anything but a `NoTargetData` means the nearest
    Vector3 PositionOffset;                            // along the axes of the world
    bool IsTransformProjectileBased = false;           // they fan out from the weapon's `ProjectileOrigin`

    ORVANE_MEMBERS(FanSpawnData, (), SpawnTarget, PositionOffset, IsTransformProjectileBased)
};

/// Evenly spaced directions, taken in turn. All weapons with this data share the one cycle.
class SplitSpawnData : public FanSpawnData {
public:
    /// The next turn, as Euler angles. The cycle starts anew when the number of splits has changed.
    Vector3 GetDirection() const;

    Stat Splits;
    float MaxAngle = 0;  // the two add up to the width of the fan, in degrees
    float MinAngle = 0;

private:
    mutable int _splits = 0;
    mutable int _nextSlot = 0;

    ORVANE_MEMBERS(SplitSpawnData, (FanSpawnData), Splits, MaxAngle, MinAngle)
};

/// Directions drawn by chance, between two sets of Euler angles.
struct SpreadSpawnData : FanSpawnData {
    Vector3 MaxAngle;
    Vector3 MinAngle;
    bool IsOffsetLocal = false;  // a metre out along the drawn direction, in place of `PositionOffset`

    ORVANE_MEMBERS(SpreadSpawnData, (FanSpawnData), MaxAngle, MinAngle, IsOffsetLocal)
};

struct HierarchyData {
    bool IsChild = false;    // the shot rides on its holder
    std::string ParentName;  // or on this child of his, "A/B" too

    ORVANE_MEMBERS(HierarchyData, (), IsChild, ParentName)
};

}  // namespace Veskar::Mirel::Game::Weapons::Data::Spawn
