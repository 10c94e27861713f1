#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game {

/// The hop of a pick-up out of a crate. It is enabled for the flight only.
class DropRevealAnimationController final : public Component {
public:
    void OnWake() override { SetEnabled(_scaleAnimationCurve != nullptr); }
    void OnPhysicsStep() override;

    /// Takes `duration / speed` seconds, over which each curve is played from 0 to its last key. The vertical one gives
    /// the height itself. Both lie in an asset, and so outlive the flight.
    void CurveLerp(const Curve& verticalCurve, const Curve& scaleCurve, float duration, Vector3 start, Vector3 target,
                   float speed);
    /// Ends the movement; it goes on growing.
    void Stop() { _shouldLerpToPosition = false; }

private:
    const Curve* _verticalMovementAnimationCurve = nullptr;
    const Curve* _scaleAnimationCurve = nullptr;
    Vector3 _startPosition;
    Vector3 _targetPosition;
    Vector3 _startScale;
    bool _shouldLerpToPosition = false;
    float _timer = 0;
    float _duration = 0;
    float _speed = 0;

    ORVANE_MEMBERS(DropRevealAnimationController, ())
};

}  // namespace Veskar::Mirel::Game
