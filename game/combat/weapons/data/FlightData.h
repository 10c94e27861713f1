#pragma once

// The flight of a shot: what it aims at, the path it takes, the body that carries it, and what ends it.

#include <memory>
#include <string>
#include <vector>

#include "game/common/actors/Target.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game::Weapon {

struct ITargetData {
    virtual ~ITargetData() = default;
};

struct NearestTargetData : ITargetData {
    Weapon::TargetTag TargetTag = Weapon::TargetTag::Undefined;  // not read: the weapon's priority tags decide

    ORVANE_MEMBERS(NearestTargetData, (), TargetTag)
};

struct RandomTargetData : ITargetData {
    bool IsOnlyInCameraView = false;  // not read: those in view are always preferred

    ORVANE_MEMBERS(RandomTargetData, (), IsOnlyInCameraView)
};

struct NoTargetData : ITargetData {
    ORVANE_MEMBERS(NoTargetData, ())
};

struct IDirectionData {
    virtual ~IDirectionData() = default;

    std::unique_ptr<ITargetData> Target;

    ORVANE_MEMBERS(IDirectionData, (), Target)
};

/// The paths that need nothing to aim at.
struct UnaimedDirectionData : IDirectionData {
    UnaimedDirectionData() { Target = std::make_unique<NoTargetData>(); }

    ORVANE_MEMBERS(UnaimedDirectionData, (IDirectionData))
};

/// `Horizontal` keeps a shot at its height, `Vertical` at its x. Left unset, it is free in all three dimensions.
enum class MovementAlignment { Vertical = 1, Horizontal = 2 };
ORVANE_ENUM(MovementAlignment, Vertical, Horizontal)

struct ForwardData : IDirectionData {
    bool IsHoming = false;
    bool CanTargetChange = false;
    MovementAlignment Alignment{};

    bool CanTargetBeHoming() const;

    ORVANE_MEMBERS(ForwardData, (IDirectionData), IsHoming, CanTargetChange, Alignment)
};

/// With t = seconds x `Speed` it falls by 48 t². So it is back at its height when 48 t = `VerticalForce` x
/// sin(`Angle`).
struct ArcData : IDirectionData {
    float VerticalForce = 0;
    float HorizontalForce = 0;
    float Angle = 0;  // degrees

    ORVANE_MEMBERS(ArcData, (IDirectionData), VerticalForce, HorizontalForce, Angle)
};

struct OrbitData : UnaimedDirectionData {
    enum class RotationAlignType { None, Forward, Center };
    ORVANE_NESTED_ENUM(RotationAlignType, None, Forward, Center)

    float Step = 0;  // degrees a second at a `Speed` of 1
    Stat Radius;
    RotationAlignType OutDirectionAlignment = RotationAlignType::None;

    ORVANE_MEMBERS(OrbitData, (UnaimedDirectionData), Step, Radius, OutDirectionAlignment)
};

struct StationaryData : UnaimedDirectionData {
    ORVANE_MEMBERS(StationaryData, (UnaimedDirectionData))
};

/// It makes no wave: the shot stays where it was placed.
struct WaveData : UnaimedDirectionData {
    float Frequency = 0;  // not read
    float Amplitude = 0;  // not read

    ORVANE_MEMBERS(WaveData, (UnaimedDirectionData), Frequency, Amplitude)
};

/// These two can be authored, but no shot flies by them.
struct SplineData : UnaimedDirectionData {
    ORVANE_MEMBERS(SplineData, (UnaimedDirectionData))
};

struct SweepData : UnaimedDirectionData {
    float Radius = 0;
    Vector3 MaxAngle;
    Vector3 MinAngle;

    ORVANE_MEMBERS(SweepData, (UnaimedDirectionData), Radius, MaxAngle, MinAngle)
};

struct IDurabilityData {
    virtual ~IDurabilityData() = default;
};

struct DistanceData : IDurabilityData {
    Stat Distance;  // in a straight line from where it began

    ORVANE_MEMBERS(DistanceData, (), Distance)
};

struct HitData : IDurabilityData {
    bool IsInfinite = false;  // in spite of its name: the first hit ends the flight
    Stat Amount;

    ORVANE_MEMBERS(HitData, (), IsInfinite, Amount)
};

struct IndestructibleData : IDurabilityData {
    ORVANE_MEMBERS(IndestructibleData, ())
};

struct LifetimeData : IDurabilityData {
    Stat Duration;  // seconds

    ORVANE_MEMBERS(LifetimeData, (), Duration)
};

/// Whichever entry runs out first ends the flight.
struct DurabilityData {
    bool HasVfx = false;  // not read: the path decides
    std::string VfxPath;  // the template of the end effect
    float VfxDuration = 0;
    std::vector<std::unique_ptr<IDurabilityData>> Durability;

    static void Describe(RulesOf<DurabilityData>& rules);

    ORVANE_MEMBERS(DurabilityData, (), HasVfx, VfxPath, VfxDuration, Durability)
};

}  // namespace Veskar::Mirel::Game::Weapon

namespace Veskar::Mirel::Game::Weapons::Data {

struct IMoveData {
    virtual ~IMoveData() = default;
};

struct RigidbodyData : IMoveData {
    float Mass = 0;
    float Drag = 0;
    bool UseGravity = false;
    bool IsKinematic = false;

    ORVANE_MEMBERS(RigidbodyData, (), Mass, Drag, UseGravity, IsKinematic)
};

/// Moved by setting its position.
struct TransformData : IMoveData {
    ORVANE_MEMBERS(TransformData, ())
};

}  // namespace Veskar::Mirel::Game::Weapons::Data
