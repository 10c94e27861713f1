#pragma once

#include "engine/scene/Layers.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game::Enemies {

struct IMoverData {
    virtual ~IMoverData() = default;
    /// Metres a second.
    virtual const Stat& MovementSpeed() const = 0;
};

/// Chases the closest target of some layers.
class FollowTargetMoverData : public IMoverData {
public:
    const Stat& MovementSpeed() const override { return _movementSpeed; }

    float Priority = 0;  // the largest change of velocity in one step: at 0 the enemy never sets off
    float StopDistance = 2;
    float SlowdownDistance = 10;  // within it, no faster than the hero, times `SlowDownSpeedModifier`
    float SpeedupDistance = 20;   // not read
    LayerMask TargetLayer;
    Stat SlowDownSpeedModifier = 0.5f;

private:
    Stat _movementSpeed;

    ORVANE_MEMBERS(FollowTargetMoverData, (), _movementSpeed, Priority, SlowDownSpeedModifier, StopDistance,
                   SlowdownDistance, SpeedupDistance, TargetLayer)
};

struct IStaticMoverData : IMoverData {};

/// Stands where it was put.
class StaticMoverData : public IStaticMoverData {
public:
    const Stat& MovementSpeed() const override { return _standstill; }

private:
    Stat _standstill;

    ORVANE_MEMBERS(StaticMoverData, ())
};

}  // namespace Veskar::Mirel::Game::Enemies
