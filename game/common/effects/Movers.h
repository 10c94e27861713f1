#pragma once

// Small components that move an object of a template by themselves.

#include <optional>
#include <vector>

#include "engine/base/Random.h"
#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game {

enum class WorldAxis { None = 0, X = 1, Y = 2, Z = 4 };
ORVANE_ENUM(WorldAxis, None, X, Y, Z)

/// Holds one coordinate of its place in the world, as a mark that stays on the ground below a grenade.
class AxisMover final : public Component {
public:
    float X = 0;
    float Y = 0;
    float Z = 0;

    void OnFrame() override;

private:
    WorldAxis _axis = WorldAxis::None;

    ORVANE_MEMBERS(AxisMover, (), X, Y, Z, _axis)
};

struct FromToMovementData {
    Vector3 From;
    Vector3 To;

    ORVANE_MEMBERS(FromToMovementData, (), From, To)
};

/// Each time it is shown, it flies a transform along one of its straight courses and leaves it at the end.
class AirStrikeFromToMovementLerp final : public Component {
public:
    void OnEnabled() override;
    void OnFrame() override;

private:
    Ref<Transform> _targetTransform;
    float _speed = 0;  // how fast its time runs
    float _duration = 0;
    std::vector<FromToMovementData> _movements;  // local to the transform's parent
    bool _rotateWithMovement = false;

    RandomGenerator _random;
    std::optional<FromToMovementData> _course;
    float _timer = 0;

    ORVANE_MEMBERS(AirStrikeFromToMovementLerp, (), _targetTransform, _speed, _duration, _movements,
                   _rotateWithMovement)
};

}  // namespace Veskar::Mirel::Game
