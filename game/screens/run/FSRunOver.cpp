/*
 * Books the finished run when the state attaches, then counts down in the active update and loads
 * the main scene.
 */
#include "game/screens/run/FSRunOver.h"

#include "engine/base/Clock.h"
#include "engine/scene/Scenes.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/progress/rating/RateAppGameService.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"

namespace Veskar::Mirel::Game {

void FSRunOver::StateEntry_Attaching() {
    KeepBooks();
    FSBase::StateEntry_Attaching();
}

void FSRunOver::KeepBooks() {
    // Declared first so that it spans all the steps below, up to the save request at the end.
    const SaveBatch oneSave(_services.GameAccountService);
    GameAccount& account = *_services.GameAccountService.ActiveAccount();

    _services.ArenaRewardsService.GiveRewards();
    _services.AnalyticsService.EndArena(_reason);
    _services.UnlockFeatureService.CheckAll();
    if (_reason == EndReason::PlayerWon) {
        const int index = _services.GameTransitionData.ArenaProgressionIndex;
        account.ArenaAccountProgression.CompleteArena(index);
        _services.RateAppGameService.ArenaWon(index);
    }
    account.RequestSave(true, true);
}

void FSRunOver::StateUpdate_Active() {
    FSBase::StateUpdate_Active();
    // Unscaled time, so the wait ends even if the game's time is held still. With 0 seconds or
    // fewer, the scene is loaded in the first active frame.
    _secondsLeft -= Clock::UnscaledFrameTime();
    if (_secondsLeft > 0) return;

    Scenes::Load(MainSceneName);
    TryBusy();
}

}  // namespace Veskar::Mirel::Game
