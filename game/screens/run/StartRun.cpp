/*
 * Writes the choices for a run into the shared transition data and reports its start. StartRun
 * goes through all the steps: hero and wave, arena, index, and last StartSelectedRun, which reads
 * what the earlier ones wrote. A caller that makes its own choices has to fill in the same data
 * before it calls StartSelectedRun. RefuseRun is the way back to the menu.
 */
#include "game/screens/run/StartRun.h"

#include "engine/assets/Require.h"
#include "engine/scene/Scenes.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "game/economy/account/GameAccount.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/progress/upgrades/SquadUpgradeService.h"

namespace Veskar::Mirel::Game {
namespace {

// Depends on the account's progress as well as on the arena, so the answer has to be asked for
// anew at each start.
bool IsFtue(const ArenaData& arena, const RunStartServices& services) {
    return services.Arenas.IsFtueArena(arena, services.Account.ArenaAccountProgression.GetMaxUnlockedArena());
}

}  // namespace

void SelectHeroAndFirstWave(GameTransitionData& transitionData) {
    transitionData.PlayerData = &Assets::Require<PlayerData>(PlayerData::DefaultPath);
    // Done at every selection, before the run gets to use the hero's data.
    transitionData.PlayerData->BaseDamage.Initialise();
    transitionData.StartingWaveIndex = 0;
}

void SelectArena(ArenaData& arena, GameTransitionData& transitionData) {
    // The troopers have to be in place before StartSelectedRun, which reports their number.
    arena.SetDefaultTroopers();
    transitionData.ArenaData = &arena;
}

// The transition data must already point to an arena, since it is dereferenced at once.
void StartSelectedRun(const EntryCost& paid, const RunStartServices& services) {
    using Veskar::Game::Services::Analytics::ArenaTelemetry;
    const ArenaData& arena = *services.TransitionData.ArenaData;
    const int index = services.TransitionData.ArenaProgressionIndex;

    services.Squad.FillTransitionData(services.TransitionData);
    services.Analytics.StartArena(std::make_shared<ArenaTelemetry>(
        index, IsFtue(arena, services) ? ArenaTelemetry::FtueMode : ArenaTelemetry::MainProgressionMode, arena.Name(),
        paid.Currency, paid.Quantity, static_cast<int>(arena.Troopers.size())));
    // An arena outside the list has index -1 and leaves the last played arena as it was; index 0
    // is a real place and is stored.
    if (index >= 0) services.Account.ArenaAccountProgression.SetLastPlayedArena(index);
}

void StartRun(ArenaData& arena, const RunStartServices& services) {
    GameTransitionData& transition = services.TransitionData;
    SelectHeroAndFirstWave(transition);
    SelectArena(arena, transition);
    // Set before StartSelectedRun, which reads it for the report and the account. An FTUE arena
    // takes the fixed first index and is not looked up in the list.
    transition.ArenaProgressionIndex =
        IsFtue(arena, services) ? GameTransitionData::FirstArenaIndex : services.Arenas.IndexOf(arena);
    StartSelectedRun({}, services);
}

void RefuseRun(GameTransitionData& transitionData) {
    // Set before the load, so that the menu finds it there.
    transitionData.WasRefused = true;
    // The cover survives scene loads and would otherwise stay above the menu. There may be none.
    if (const auto& cover = transitionData.TransitionView) cover->DestroyView();
    Scenes::Load(MainSceneName);
}

}  // namespace Veskar::Mirel::Game
