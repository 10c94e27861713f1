#include "game/combat/hero/CharacterAnimatorController.h"

#include <cmath>

#include "engine/animation/Animator.h"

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
    _aim.Initialise(viewAnimator, _tolerance, primaryWeaponProvider);
}

void CharacterAnimatorController::OnFrame() {
    if (!_animator) return;
    Vector2 stick = _input->Value().XY();
    const bool isAiming = _aim.Show(GetTransform().Position(), stick);

    const bool isMoving = stick.SquaredLength() > 0;
    if (isAiming && isMoving) stick = SnappedToAxis(stick);
    _animator->SetBool(Running, isMoving);
    _animator->SetFloat(HorizontalInput, stick.x);
    _animator->SetFloat(VerticalInput, stick.y);
}

void CharacterAnimatorController::Trigger(AnimatorId trigger) {
    if (_animator) _animator->SetTrigger(trigger);
}

}  // namespace Veskar::Mirel::Game
