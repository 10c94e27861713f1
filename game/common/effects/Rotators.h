#pragma once

// Small components that keep an object of a template turning, or turned a certain way.

#include "engine/reflect/Members.h"
#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game {

class AutoRotate final : public Component {
public:
    Vector3 Axis = Vector3::Up();  ///< in its own space
    float Speed = -50;             ///< degrees a second

    void OnFrame() override;

    ORVANE_MEMBERS(AutoRotate, (), Axis, Speed)
};

/// Circles a pivot about its own forward axis, by `_angle` times `_speed` degrees a second.
class AroundRotator final : public Component {
public:
    void OnPhysicsStep() override;

private:
    Ref<Transform> _transform;  // the pivot
    float _angle = 0;
    float _speed = 0;

    ORVANE_MEMBERS(AroundRotator, (), _transform, _angle, _speed)
};

/// Sweeps a transform from side to side. All of one speed swing in time.
class PingPongRotator final : public Component {
public:
    void OnPhysicsStep() override;

private:
    Ref<Transform> _transform;
    std::uint32_t _maxAngle = 0;  // to either side
    float _speed = 0;             // degrees a second
    Vector3 _axis;                // the share of the angle that each Euler angle gets

    ORVANE_MEMBERS(PingPongRotator, (), _transform, _maxAngle, _speed, _axis)
};

/// Keeps its heading in the world however its parent turns.
class ParentEulerRotationInverter final : public Component {
public:
    void OnFrame() override;

    ORVANE_MEMBERS(ParentEulerRotationInverter, ())
};

/// Faces the hero, staying level.
class PlayerTargetRotatorController final : public Component {
public:
    void OnStart() override;
    void OnFrame() override;

private:
    Ref<Transform> _player;

    ORVANE_MEMBERS(PlayerTargetRotatorController, ())
};

/// Takes another pitch each time it is shown.
class RandomRotation final : public Component {
public:
    void OnWake() override;
    void OnEnabled() override;

private:
    float _minXRotation = -120;
    float _maxXRotation = -30;
    Vector3 _angles;  // read once: past the vertical, a rotation would tell its heading and roll half a turn round

    ORVANE_MEMBERS(RandomRotation, (), _minXRotation, _maxXRotation)
};

}  // namespace Veskar::Mirel::Game
