#include "game/arena/squad/states/TrooperStates.h"

#include "engine/animation/Animator.h"
#include "engine/base/Clock.h"
#include "game/arena/squad/TrooperController.h"
#include "game/arena/squad/movement/FollowTransformMover.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

constexpr float k_leftBehind = 16;  // metres from the hero
constexpr float k_patience = 4;     // seconds

}  // namespace

void UpdateTrooperState::OnUpdate(float deltaTime) {
    for (const auto& entry : _updates)
        if (entry) entry->OnUpdate(deltaTime);
}

void UpdateTrooperState::OnFixedUpdate(float deltaTime) {
    for (const auto& entry : _fixedUpdates)
        if (entry) entry->OnFixedUpdate(deltaTime);
}

Routine UpdateTrooperState::Exit() {
    co_yield Wait::NextFrame();
}

void MoveToTrooperState::OnFixedUpdate(float deltaTime) {
    UpdateTrooperState::OnFixedUpdate(deltaTime);
    _followTransformMover->SetTarget(_getTargetCallback());
}

Routine MoveToTrooperState::Exit() {
    OnLeft.Raise();
    co_yield UpdateTrooperState::Exit();
}

bool RejoinTrooperState::IsDue() {
    const Vector3 position = _trooperController.GetTransform().Position();
    if (Distance(position, _hero.Position()) <= k_leftBehind) {
        _secondsBehind = 0;
        return false;
    }
    // Whom the player sees running has twice the time, rather than vanish before his eyes.
    _secondsBehind += _view.CameraBounds().Contains(position) ? Clock::StepLength / 2 : Clock::StepLength;
    return _secondsBehind > k_patience;
}

void RejoinTrooperState::Enter() {
    _secondsBehind = 0;  // the hero may be gone again before he has looked around
    _trooperController.Land(_place.Position());
}

Routine RejoinTrooperState::Exit() {
    co_yield Wait::NextFrame();
}

void AbilityToggledTrooperState::Enter() {
    _abilityProvider->Activate();
    _trooperController.SetEnabled(false);
    _trooperController.SetVisible(false);
}

Routine AbilityToggledTrooperState::Exit() {
    _trooperController.SetEnabled(true);
    _trooperController.SetVisible(true);
    _abilityProvider->Deactivate();
    co_yield Wait::NextFrame();
}

AbilityAnimatedTrooperState::AbilityAnimatedTrooperState(TrooperController& trooper, Animator* animator,
                                                         std::shared_ptr<FollowTransformMover> mover,
                                                         std::shared_ptr<IAbilityProvider> provider,
                                                         AnimatorId startedTrigger, AnimatorId finishedTrigger,
                                                         float finishDelay)
    : _trooperController(trooper),
      _trooperAnimator(animator),
      _followTransformMover(std::move(mover)),
      _abilityProvider(std::move(provider)),
      _trooperActionStartedHash(startedTrigger),
      _trooperActionFinishedHash(finishedTrigger),
      _finishDelay(finishDelay) {}

void AbilityAnimatedTrooperState::Enter() {
    _abilityProvider->Activate();
    _trooperController.SetEnabled(false);
    if (const Transform* place = _abilityProvider->GetTarget()) _followTransformMover->SetPosition(*place);
    if (_trooperAnimator) _trooperAnimator->SetTrigger(_trooperActionStartedHash);
}

Routine AbilityAnimatedTrooperState::Exit() {
    _abilityProvider->Deactivate();
    if (_trooperAnimator) _trooperAnimator->SetTrigger(_trooperActionFinishedHash);
    co_yield Wait::Seconds(_finishDelay);
    _trooperController.SetEnabled(true);
}

}  // namespace Veskar::Mirel::Game::Squads
