#include "game/combat/hero/AimAnimator.h"

#include "engine/animation/Animator.h"

namespace Veskar::Mirel::Game {

void AimAnimator::Initialise(Ref<Animator> animator, float tolerance, IPrimaryWeaponProvider& primaryWeaponProvider) {
    _animator = animator;
    _tolerance = tolerance;
    primaryWeaponProvider.Subscribe(this);
}

void AimAnimator::OnNext(const PrimaryWeaponChangedParams& change) {
    if (_primaryWeaponController) {
        _primaryWeaponController->OnFired.UnsubscribeAll(this);
        _primaryWeaponController->OnNotFired.UnsubscribeAll(this);
    }
    _primaryWeaponController = change.NewWeapon;
    if (!_primaryWeaponController || !_animator) return;

    _primaryWeaponController->OnFired.Subscribe(this, [this] {
        if (_animator) _animator->SetTrigger(HasShot);
    });
    _primaryWeaponController->OnNotFired.Subscribe(this, [this] {
        if (_animator) _animator->ResetTrigger(HasShot);
    });
    _animator->SetBool(IsTarget, _primaryWeaponController->IsTargetFocused());
}

bool AimAnimator::Show(Vector3 position, Vector2 way) const {
    if (!_animator) return false;
    const auto target = _primaryWeaponController ? _primaryWeaponController->GetTarget() : std::nullopt;
    const Vector2 aim = target ? (*target - position).Normalised().XZ() : Vector2::Zero();
    const bool aimsOnTheMove = target && !way.IsZero();
    const float agreement = Dot(aim, way.Normalised());

    _animator->SetBool(IsAiming, target.has_value());
    _animator->SetBool(IsStrafing, aimsOnTheMove && agreement < 1 - _tolerance);
    _animator->SetBool(IsAimOppositeInput, aimsOnTheMove && agreement < _tolerance - 1);
    if (!target) return false;
    _animator->SetFloat(HorizontalAim, aim.x);
    _animator->SetFloat(VerticalAim, aim.y);
    return true;
}

}  // namespace Veskar::Mirel::Game
