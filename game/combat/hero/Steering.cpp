#include "game/combat/hero/Steering.h"

#include "engine/base/Clock.h"
#include "engine/physics/CapsuleMover.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/combat/weapons/WeaponController.h"
#include "game/common/actors/OverlapNotifier.h"

namespace Veskar::Mirel::Game {

namespace {

Vector3 OnGround(Vector3 stick) {
    return Vector3::FromXZ(stick.XY());
}

void FaceAlong(Transform& transform, Vector3 stick) {
    if (!stick.IsZero()) transform.SetRotation(Quaternion::LookRotation(OnGround(stick), transform.Up()));
}

}  // namespace

void CharacterMovementController::Initialise(const Stat& speed, const Stat& slowModifier) {
    _speed = &speed;
    _slowModifier = &slowModifier;
}

void CharacterMovementController::OnPhysicsStep() {
    if (!_speed) return;
    const float speed = _speed->GetValue() * (IsHeldUp() ? _slowModifier->GetValue() : 1);
    _characterController->Move(OnGround(_inputVariable->Value()) * (speed * Clock::StepLength));
    GetTransform().SetPosition(GetTransform().Position().Flat());
}

bool CharacterMovementController::IsHeldUp() const {
    Collider* anyOne[1];
    return OverlapNotifier(GetTransform(), _layerMask).TryFixedLengthOverlap(_radius, anyOne);
}

void BodyRotationController::OnFrame() {
    const auto* weapon = _primaryWeaponProvider ? _primaryWeaponProvider->GetPrimary() : nullptr;
    if (weapon && !weapon->IsTargetFocused()) FaceAlong(*_character, _inputVariable->Value());
}

void DirectionIndicatorDisplay::OnEnabled() {
    _inputVariable->OnChanged().Subscribe(this, &DirectionIndicatorDisplay::OnInputChanged);
}

void DirectionIndicatorDisplay::OnDisabled() {
    _inputVariable->OnChanged().UnsubscribeAll(this);
}

void DirectionIndicatorDisplay::OnInputChanged() {
    FaceAlong(*_uiAimOutliner, _inputVariable->Value());
}

}  // namespace Veskar::Mirel::Game
