#pragma once

// When a weapon fires: the rhythm of its shots, and the conditions that hold them back.

#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game::Weapon {

struct IBehaviourData {
    virtual ~IBehaviourData() = default;
};

struct ContinuousData : IBehaviourData {
    Stat FireRate;    // shots a second
    Stat ReloadTime;  // seconds
    Stat MagCapacity;

    ORVANE_MEMBERS(ContinuousData, (), FireRate, ReloadTime, MagCapacity)
};

/// A burst is followed by the time of the shots it lacks to `BurstFireRate`, and then by 1 / `FireRate`.
struct BurstData : ContinuousData {
    Stat BurstFireRate;  // shots a second within a burst
    Stat ShotsPerBurst;

    ORVANE_MEMBERS(BurstData, (ContinuousData), BurstFireRate, ShotsPerBurst)
};

/// One shot every `DelayStamp` seconds. The inherited members play no part.
struct DelayData : ContinuousData {
    float DelayStamp = 0;

    ORVANE_MEMBERS(DelayData, (ContinuousData), DelayStamp)
};

/// One volley, and no other until the weapon is reset.
struct InstantData : IBehaviourData {
    Stat Capacity;

    ORVANE_MEMBERS(InstantData, (), Capacity)
};

/// A volley every `Duration` seconds.
struct LoopData : IBehaviourData {
    Stat Capacity;
    Stat Duration;

    ORVANE_MEMBERS(LoopData, (), Capacity, Duration)
};

/// An axis of the weapon's transform.
enum class Space { Forward, Back, Up, Down, Right, Left };
ORVANE_ENUM(Space, Forward, Back, Up, Down, Right, Left)

struct ILimiterData {
    virtual ~ILimiterData() = default;
};

struct FacingLimitData : ILimiterData {
    float Tolerance = 0;  // the cosine of the widest angle between axis and target at which it still fires
    Weapon::Space Space = Weapon::Space::Forward;
    bool CheckY = false;  // makes no difference: the way to the target is taken on the ground

    ORVANE_MEMBERS(FacingLimitData, (), Tolerance, Space, CheckY)
};

struct RangeLimitData : ILimiterData {
    float Range = 0;

    ORVANE_MEMBERS(RangeLimitData, (), Range)
};

}  // namespace Veskar::Mirel::Game::Weapon
