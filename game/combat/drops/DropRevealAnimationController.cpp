/*
 * Plays a flight from the start to the target one physics step at a time, with one curve for the
 * height and one for the scale. `CurveLerp` must come first, since the step reads the curves
 * through the pointers that it sets. The share `_timer / _duration` drives place, height and scale
 * alike.
 */
#include "game/combat/drops/DropRevealAnimationController.h"

#include "engine/base/Clock.h"

namespace Veskar::Mirel::Game {

namespace {

constexpr float k_minDistance = 0.01f;
constexpr float k_defaultDuration = 1;

// A last key at time 2 turns share 0.25 into time 0.5. With fewer than two keys the share itself
// is the time.
float ValueAtShare(const Curve& curve, float share) {
    return curve.Evaluate(share * (curve.Keys.size() >= 2 ? curve.Keys.back().Time : k_defaultDuration));
}

}  // namespace

void DropRevealAnimationController::CurveLerp(const Curve& verticalCurve, const Curve& scaleCurve, float duration,
                                              Vector3 start, Vector3 target, float speed) {
    _verticalMovementAnimationCurve = &verticalCurve;
    _scaleAnimationCurve = &scaleCurve;
    _duration = duration;
    _startPosition = start;
    _targetPosition = target;
    _speed = speed;
    _startScale = GetTransform().LocalScale();
    _timer = 0;
    _shouldLerpToPosition = true;
    // A duration of 0 would make the step divide by zero, and a speed of 0 would never move the
    // timer on.
    SetEnabled(speed > 0 && duration > 0);
}

void DropRevealAnimationController::OnPhysicsStep() {
    Transform& transform = GetTransform();
    if (_timer >= _duration || Distance(transform.Position(), _targetPosition) <= k_minDistance)
        return SetEnabled(false);

    _timer += Clock::StepLength * _speed;
    const float share = _timer / _duration;
    if (_shouldLerpToPosition) {
        Vector3 position = Lerp(_startPosition, _targetPosition, share);
        position.y = ValueAtShare(*_verticalMovementAnimationCurve, share);
        transform.SetPosition(position);
    }
    transform.SetLocalScale(_startScale * ValueAtShare(*_scaleAnimationCurve, share));
}

}  // namespace Veskar::Mirel::Game
