#pragma once

// A trooper who can be revived is downed when his health runs out: he lies in a zone that counts down. If the hero
// stays in it long enough he gets up with full health and a blast; otherwise he dies. Until then he keeps his place in
// the squad. The controller belongs to his damage receiver, and its routines run on him.

#include "engine/base/Routine.h"
#include "game/common/actors/Observable.h"
#include "game/common/indicators/IIndicatorService.h"
#include "game/common/toasts/ToastTrigger.h"

namespace Veskar::Mirel::Game::Squads {
class TrooperController;
class TrooperStateMachine;
}  // namespace Veskar::Mirel::Game::Squads

namespace Veskar::Mirel::Game::Squads::Components {
class ReviveArea;
}

namespace Veskar::Mirel::Game::Squads::Observers {

class ReviveController final : public Referable, public IObserver<DestroyObserverParams> {
public:
    /// The last two may be null.
    ReviveController(TrooperController& trooper, TrooperStateMachine& stateMachine, Ref<ToastTrigger> toastTrigger,
                     IIndicatorService* indicatorService);

    /// Downs him, unless he is down.
    void OnNext(const DestroyObserverParams&) override;
    /// They hear that nobody came in time, when he has gone.
    Observable<DestroyObserverParams>& DeathObservers() { return _deathObservable; }

private:
    /// In place of the one that is running.
    void Begin(Routine routine);
    Routine Down();
    Routine Respawn();
    Routine Kill();

    void PlaceZone();
    void Untrack();
    void ToggleEnabled(bool isEnabled);

    TrooperController& _trooperController;
    TrooperStateMachine& _trooperStateMachine;
    Ref<ToastTrigger> _toastTrigger;
    IIndicatorService* _indicatorService;
    Observable<DestroyObserverParams> _deathObservable;
    RoutineHandle _routine;
    Ref<Components::ReviveArea> _reviveBeacon;
    bool _isDown = false;
};

}  // namespace Veskar::Mirel::Game::Squads::Observers

namespace Veskar::Mirel::Game::Squads {
using Observers::ReviveController;
}
