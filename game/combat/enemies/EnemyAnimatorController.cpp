#include "game/combat/enemies/EnemyAnimatorController.h"

#include "engine/animation/Animator.h"

namespace Veskar::Mirel::Game {
namespace {

const AnimatorId k_hasShot("HasShot");

}  // namespace

void EnemyAnimatorController::Initialise(WeaponController& primaryWeapon) {
    primaryWeapon.OnFired.Subscribe(this, &EnemyAnimatorController::OnFired);
    primaryWeapon.OnNotFired.Subscribe(this, &EnemyAnimatorController::OnNotFired);
}

void EnemyAnimatorController::OnFired() {
    if (_animator) _animator->SetTrigger(k_hasShot);
}

void EnemyAnimatorController::OnNotFired() {
    if (_animator) _animator->ResetTrigger(k_hasShot);
}

}  // namespace Veskar::Mirel::Game
