#include "game/shell/startup/FSConflictRecovery.h"

#include "game/economy/saving/GameAccountService.h"
#include "game/shell/startup/FSInitialiseAccountServices.h"

namespace Veskar::Mirel::Game {

void FSConflictRecovery::StateEntry_Attached() {
    FSBase::StateEntry_Attached();
    // A failure is logged by its task.
    _services.GameAccountService.ApplyMergeAsync().WhenEnded(
        this, [this] { _stack->Swap(std::make_shared<FSInitialiseAccountServices>(_services)); });
}

}  // namespace Veskar::Mirel::Game
