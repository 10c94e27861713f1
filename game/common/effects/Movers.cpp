#include "game/common/effects/Movers.h"

#include "engine/base/Clock.h"

namespace Veskar::Mirel::Game {

void AxisMover::OnFrame() {
    Vector3 position = GetTransform().Position();
    switch (_axis) {
        case WorldAxis::X: position.x = X; break;
        case WorldAxis::Y: position.y = Y; break;
        case WorldAxis::Z: position.z = Z; break;
        default: return;
    }
    GetTransform().SetPosition(position);
}

void AirStrikeFromToMovementLerp::OnEnabled() {
    if (_movements.empty() || !_targetTransform) return;

    _timer = 0;
    _course = _movements[_random.Index(_movements.size())];
    if (_rotateWithMovement) _targetTransform->SetLocalRotation(Quaternion::LookRotation(_course->To - _course->From));
}

void AirStrikeFromToMovementLerp::OnFrame() {
    if (!_course || !_targetTransform) return;

    _timer += Clock::FrameTime() * _speed;
    _targetTransform->SetLocalPosition(Lerp(_course->From, _course->To, _duration > 0 ? _timer / _duration : 1));
}

}  // namespace Veskar::Mirel::Game
