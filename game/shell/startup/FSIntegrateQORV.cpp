#include "game/shell/startup/FSIntegrateQORV.h"

#include "game/shell/DeferredServices.h"
#include "game/shell/startup/FSLoadSave.h"
#include "gmsdk/container/GameManagerService.h"

namespace Veskar::Mirel::Game {

void FSIntegrateQORV::StateEntry_Active() {
    FSBase::StateEntry_Active();
    _services.GameManagerService.Connect(/*forceOfflineMode=*/true).WhenEnded(this, [this] {
        _stack->Swap(std::make_shared<FSLoadSave>(_services));
    });
}

void FSIntegrateQORV::StateEntry_Deactivated() {
    FSBase::StateEntry_Deactivated();
    if (_services.DeferredGameManagerService) _services.DeferredGameManagerService->Start();
}

}  // namespace Veskar::Mirel::Game
