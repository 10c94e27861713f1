/*
 * Settles a run that has been decided. CloseRun opens a save batch, stops the sequencer, pays and
 * reports under a guard, and then asks for the save, so a failure on the way does not cost the
 * player that save. Leaving for the menu is a separate step, as a lost run goes on to a screen of
 * its own first.
 */
#include "game/screens/run/RunEnding.h"

#include "engine/base/Log.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/IFlowState.h"
#include "game/economy/account/ActiveAccountService.h"
#include "game/economy/account/SaveBatch.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/DamageTrackingController.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/screens/run/GameSceneServices.h"

namespace Veskar::Mirel::Game {
namespace {

// A quit discards the rewards and leaves the run record without an outcome. Of the other reasons,
// everything but a win is recorded as lost.
void PayAndReport(const GameSceneServices& services, const Player& player, EndReason reason) {
    using Veskar::Game::Services::Analytics::DamageTrackingController;
    if (reason == EndReason::PlayerQuit) {
        services.ArenaRewardsService.DiscardRewards();
    } else {
        services.ArenaRewardsService.CalculateSquadTokenRewards();
        services.ArenaRewardsService.GiveRewards();
        services.RunRecord.End(reason == EndReason::PlayerWon ? RunOutcome::Won : RunOutcome::Lost);
    }

    services.AnalyticsService.EndArena(reason);
    if (auto* damage = player.GetComponent<DamageTrackingController>()) damage->LogRunData(reason);
    // Comes after the rewards, so that the check sees what they have changed.
    if (services.GameAccountService.IsReady()) services.UnlockFeatureService.CheckAll();
}

}  // namespace

void SaveAccount(const GameSceneServices& services) {
    if (const auto& account = services.GameAccountService.ActiveAccount()) account->RequestSave(true, true);
}

void CloseRun(const GameSceneServices& services, const Player& player, GameScreenSequencer& gameScreenSequencer,
              EndReason reason) {
    // Declared first and so destroyed last: every save asked for below, SaveAccount's included,
    // falls within its lifetime.
    const SaveBatch oneSave(services.GameAccountService);
    gameScreenSequencer.Unsubscribe();  // what the run unlocks is announced in the menu
    // A failure skips the rest of PayAndReport, but not the save after it.
    Guarded([&] { PayAndReport(services, player, reason); });
    SaveAccount(services);
}

void ReturnToMenu(Framework::Flow::IFlowStack& stack) {
    Scenes::Load(MainSceneName);
    stack.Top()->TryBusy();
}

}  // namespace Veskar::Mirel::Game
