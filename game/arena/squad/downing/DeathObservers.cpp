#include "game/arena/squad/downing/DeathObservers.h"

#include "game/arena/squad/SquadService.h"
#include "game/arena/squad/formation/SquadFormationController.h"
#include "game/arena/squad/states/TrooperStateMachine.h"
#include "game/combat/hero/CharacterAnimatorController.h"

namespace Veskar::Mirel::Game::Squads::Observers {

void SquadSizeDestroyObserver::OnNext(const DestroyObserverParams&) {
    const Ref slot = std::exchange(_transformSlot, nullptr);
    if (!slot) return;
    if (_squadService) _squadService->RemoveTrooperAmount(1);
    if (_slotProvider) _slotProvider->AddSlot(*slot);
}

void AnimationDeathObserver::OnNext(const DestroyObserverParams&) {
    if (!_dying.IsRunning()) _dying = _trooper.StartRoutine(Die());
}

Routine AnimationDeathObserver::Die() {
    _trooperStateMachine.SetEnabled(false);
    _trooper.SetEnabled(false);
    _trooper.Parts().Weapons->Clear();
    co_yield _trooper.Perform(CharacterAnimatorController::HasDied);
    _trooper.GetObject().Destroy();
}

}  // namespace Veskar::Mirel::Game::Squads::Observers
