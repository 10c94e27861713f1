#include "game/common/effects/Rotators.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/scene/Scenes.h"

namespace Veskar::Mirel::Game {

void AutoRotate::OnFrame() {
    const Quaternion turn = Quaternion::AxisAngle(Axis, Speed * Clock::FrameTime());
    GetTransform().SetLocalRotation((GetTransform().LocalRotation() * turn).Normalised());
}

void AroundRotator::OnPhysicsStep() {
    if (!_transform) return;

    Transform& own = GetTransform();
    const Vector3 pivot = _transform->Position();
    const Quaternion turn = Quaternion::AxisAngle(own.Forward(), _angle * _speed * Clock::StepLength);
    own.SetPosition(pivot + turn * (own.Position() - pivot));
    own.SetRotation((turn * own.Rotation()).Normalised());
}

void PingPongRotator::OnPhysicsStep() {
    if (!_transform) return;

    const auto maxAngle = static_cast<float>(_maxAngle);
    const float swept = _maxAngle > 0 ? PingPong(_speed * static_cast<float>(Clock::GameTime()), 2 * maxAngle) : 0;
    _transform->SetRotation(Quaternion::Euler(_axis * (swept - maxAngle)));
}

void ParentEulerRotationInverter::OnFrame() {
    if (const Transform* parent = GetTransform().Parent())
        GetTransform().SetLocalRotation(Quaternion::Euler(0, -parent->Rotation().EulerAngles().y, 0));
}

void PlayerTargetRotatorController::OnStart() {
    if (SceneObject* player = Scenes::FindObject("Player", Include::Inactive)) _player = player->GetTransform();
}

void PlayerTargetRotatorController::OnFrame() {
    if (_player) GetTransform().SetForward((_player->Position() - GetTransform().Position()).Flat());
}

void RandomRotation::OnWake() {
    _angles = GetTransform().LocalRotation().EulerAngles();
}

void RandomRotation::OnEnabled() {
    _angles.x = Random::Range(_minXRotation, _maxXRotation);
    GetTransform().SetLocalRotation(Quaternion::Euler(_angles));
}

}  // namespace Veskar::Mirel::Game
