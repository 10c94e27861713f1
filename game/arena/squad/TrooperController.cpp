/*
 * Carries out the switching of a trooper, his landing and his animator cues. Enabling and landing
 * both end in SwitchParts, which works out from the two conditions whether he fights, and sets his
 * weapons, damage receiver, health bar and target entry to match. Perform stands apart and touches
 * only the animator. Initialise has to come before any of them, as the parts are mostly used
 * without a check.
 */
#include "game/arena/squad/TrooperController.h"

#include "engine/physics/Collider.h"
#include "game/arena/squad/TrooperView.h"
#include "game/arena/troopers/TrooperData.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/hero/TrooperHealthObserver.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/actors/TargetContainerData.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

const AnimatorId k_land("Land");

}  // namespace

void TrooperController::SetEnabled(bool isEnabled) {
    // The base goes first, since SwitchParts asks IsEnabled() and must see the new value.
    Component::SetEnabled(isEnabled);
    SwitchParts();
}

void TrooperController::SwitchParts() {
    const bool fights = IsEnabled() && !_isLanding;
    _parts.Weapons->SetEnabled(fights);
    _parts.Receiver->SetEnabled(fights);
    _parts.HealthBar->SetEnabled(fights);
    if (fights)
        _parts.Targets->Add(_parts.Target);
    else
        _parts.Targets->Remove(_parts.Target);
}

void TrooperController::SetVisible(bool isVisible) {
    _parts.View->GetObject().SetActive(isVisible);
}

void TrooperController::Land(Vector3 place) {
    GetTransform().SetPosition(place);
    if (Animator* animator = GetAnimator()) animator->Play(k_land);
    StartRoutine(Landing());
}

Routine TrooperController::Landing() {
    _isLanding = true;
    SwitchParts();
    _parts.Body->SetEnabled(false);
    co_yield Wait::Seconds(GetTrooperData().LandingDuration);
    _isLanding = false;
    SwitchParts();
    _parts.Body->SetEnabled(true);
}

Routine TrooperController::Perform(AnimatorId trigger) const {
    // Held as a Ref across the waits: the animator may be gone when one ends, hence the second
    // check before its length is read.
    const Ref<Animator> animator = GetAnimator();
    if (animator) animator->SetTrigger(trigger);
    co_yield Wait::EndOfFrame();  // by then the transition has begun
    if (animator) co_yield Wait::Seconds(animator->StateLength() + animator->TransitionDuration());
}

Animator* TrooperController::GetAnimator() const {
    return _parts.View->Animator.Get();
}

void TrooperController::OnDestroyed() {
    // Targets is null if he is destroyed before Initialise has run.
    if (_parts.Targets) _parts.Targets->Remove(_parts.Target);
}

}  // namespace Veskar::Mirel::Game::Squads
