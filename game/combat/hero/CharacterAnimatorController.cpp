#include "game/combat/hero/CharacterAnimatorController.h"

#include <cmath>

#include "engine/animation/Animator.h"
#include "game/combat/weapons/WeaponController.h"

namespace Veskar::Mirel::Game {

namespace {

Vector2 SnappedToAxis(Vector2 stick) {
    if (std::abs(stick.x) > std::abs(stick.y)) return {Sign(stick.x), 0};
    return {0, Sign(stick.y)};
}

}  // namespace

void CharacterAnimatorController::Initialise(Ref<Animator> viewAnimator,
                                             IPrimaryWeaponProvider& primaryWeaponProvider) {
    _animator = viewAnimator;
    primaryWeaponProvider.Subscribe(this);
}

void CharacterAnimatorController::OnNext(const PrimaryWeaponChangedParams& change) {
    if (_primaryWeaponController) {
        _primaryWeaponController->OnFired.UnsubscribeAll(this);
        _primaryWeaponController->OnNotFired.UnsubscribeAll(this);
    }
    _primaryWeaponController = change.NewWeapon;
    if (!_primaryWeaponController || !_animator) return;

    _primaryWeaponController->OnFired.Subscribe(this, [this] { Trigger(HasShot); });
    _primaryWeaponController->OnNotFired.Subscribe(this, [this] {
        if (_animator) _animator->ResetTrigger(HasShot);
    });
    _animator->SetBool(IsTarget, _primaryWeaponController->IsTargetFocused());
}

void CharacterAnimatorController::OnFrame() {
    if (!_animator) return;
    const auto target = _primaryWeaponController ? _primaryWeaponController->GetTarget() : std::nullopt;
    Vector2 stick = _input->Value().XY();
    ShowAim(target, stick);

    const bool isMoving = stick.SquaredLength() > 0;
    if (target && isMoving) stick = SnappedToAxis(stick);
    _animator->SetBool(Running, isMoving);
    _animator->SetFloat(HorizontalInput, stick.x);
    _animator->SetFloat(VerticalInput, stick.y);
}

void CharacterAnimatorController::ShowAim(std::optional<Vector3> target, Vector2 stick) {
    const Vector2 aim = target ? (*target - GetTransform().Position()).Normalised().XZ() : Vector2::Zero();
    const bool aimsOnTheMove = target && !stick.IsZero();
    const float agreement = Dot(aim, stick.Normalised());

    _animator->SetBool(IsAiming, target.has_value());
    _animator->SetBool(IsStrafing, aimsOnTheMove && agreement < 1 - _tolerance);
    _animator->SetBool(IsAimOppositeInput, aimsOnTheMove && agreement < _tolerance - 1);
    if (!target) return;
    _animator->SetFloat(HorizontalAim, aim.x);
    _animator->SetFloat(VerticalAim, aim.y);
}

void CharacterAnimatorController::Trigger(AnimatorId trigger) {
    if (_animator) _animator->SetTrigger(trigger);
}

}  // namespace Veskar::Mirel::Game
