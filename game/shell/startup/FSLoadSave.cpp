#include "game/shell/startup/FSLoadSave.h"

#include "engine/base/Log.h"
#include "engine/device/Lifecycle.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/shell/DeferredServices.h"
#include "game/shell/startup/FSConflictRecovery.h"
#include "game/shell/startup/FSInitialiseAccountServices.h"
#include "gmsdk/container/GameManagerService.h"

namespace Veskar::Mirel::Game {
namespace {

constexpr int k_exitWithUnreadableDisk = 1;

/// Without an account there is none: the cloud's save, if it has one, just becomes the account.
Task<bool> FindConflict(GameAccountService& accounts) {
    if (accounts.IsReady()) co_return (co_await accounts.CheckForRemoteConflictAsync()).has_value();

    co_await accounts.TryLoadRemoteAccountAsync();
    co_return false;
}

}  // namespace

void FSLoadSave::StateEntry_Attached() {
    FSBase::StateEntry_Attached();
    try {
        _services.GameAccountService.TryLoadAccount();
    } catch (...) {
        // The disk may well hold a save, which playing on would overwrite.
        Log::Exception();
        return Lifecycle::Quit(k_exitWithUnreadableDisk);
    }

    // The online connect has only just begun, so an id is one that the device had stored.
    const bool isNewPlayer = !_services.GameAccountService.IsReady() && !_services.GameManagerService.Id();
    if (isNewPlayer) return GoOn(/*hasConflict=*/false);

    const auto& connect = _services.DeferredGameManagerService;
    if (connect && !connect->IsComplete())
        connect->DeferredCompletedEvent.Subscribe(this, &FSLoadSave::AskCloud);
    else
        AskCloud();
}

void FSLoadSave::AskCloud() {
    // A failure is logged by its task, and counts as no conflict.
    _conflictCheck = FindConflict(_services.GameAccountService);
    _conflictCheck.WhenEnded(this, [this] { GoOn(_conflictCheck.HasSucceeded() && _conflictCheck.Result()); });
}

void FSLoadSave::GoOn(bool hasConflict) {
    if (!_services.GameAccountService.IsReady()) _services.GameAccountService.CreateNewAccount();

    if (hasConflict)
        _stack->Swap(std::make_shared<FSConflictRecovery>(_services));
    else
        _stack->Swap(std::make_shared<FSInitialiseAccountServices>(_services));
}

}  // namespace Veskar::Mirel::Game
