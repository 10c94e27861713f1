#pragma once

// What a trooper's death does. Each acts once, however often it is told.

#include "engine/base/Routine.h"
#include "game/common/actors/Observable.h"

namespace Veskar::Mirel::Game::Squads {
struct FormationSlot;
struct ISlotProvider;
class SquadService;
class TrooperController;
class TrooperStateMachine;
}  // namespace Veskar::Mirel::Game::Squads

namespace Veskar::Mirel::Game::Squads::Observers {

/// Frees his place in the squad and his slot.
class SquadSizeDestroyObserver final : public IObserver<DestroyObserverParams> {
public:
    SquadSizeDestroyObserver(Ref<SquadService> squadService, Ref<FormationSlot> slot, Ref<ISlotProvider> slotProvider)
        : _squadService(squadService), _transformSlot(slot), _slotProvider(slotProvider) {}

    void OnNext(const DestroyObserverParams&) override;

private:
    Ref<SquadService> _squadService;
    Ref<FormationSlot> _transformSlot;  // none once it is given back
    Ref<ISlotProvider> _slotProvider;
};

/// For one who cannot be revived: he stops, falls, and is gone. It belongs to his damage receiver.
class AnimationDeathObserver final : public IObserver<DestroyObserverParams> {
public:
    AnimationDeathObserver(TrooperController& trooper, TrooperStateMachine& stateMachine)
        : _trooper(trooper), _trooperStateMachine(stateMachine) {}

    void OnNext(const DestroyObserverParams&) override;

private:
    Routine Die();

    TrooperController& _trooper;
    TrooperStateMachine& _trooperStateMachine;
    RoutineHandle _dying;
};

}  // namespace Veskar::Mirel::Game::Squads::Observers

namespace Veskar::Mirel::Game::Squads {
using Observers::AnimationDeathObserver;
using Observers::SquadSizeDestroyObserver;
}  // namespace Veskar::Mirel::Game::Squads
