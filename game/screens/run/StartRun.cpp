#include "game/screens/run/StartRun.h"

#include "game/arena/timeline/data/ArenaData.h"
#include "game/economy/account/GameAccount.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/telemetry/ArenaTelemetry.h"
#include "game/progress/upgrades/SquadUpgradeService.h"

namespace Veskar::Mirel::Game {

void StartRun(ArenaData& arena, const RunStartServices& services) {
    using Veskar::Game::Services::Analytics::ArenaTelemetry;
    ArenaAccountProgression& progression = services.Account.ArenaAccountProgression;
    const bool isFtue = services.Arenas.IsFtueArena(arena, progression.GetMaxUnlockedArena());
    const int index = isFtue ? GameTransitionData::FirstArenaIndex : services.Arenas.IndexOf(arena);

    GameTransitionData& transition = services.TransitionData;
    arena.SetDefaultTroopers();
    transition.ArenaData = &arena;
    transition.ArenaProgressionIndex = index;
    transition.StartingWaveIndex = 0;
    transition.PlayerData->BaseDamage.Initialise();
    services.Squad.FillTransitionData(transition);

    services.Analytics.StartArena(std::make_shared<ArenaTelemetry>(
        index, isFtue ? ArenaTelemetry::FtueMode : ArenaTelemetry::MainProgressionMode, arena.Name(),
        CurrencyType::Empty, 0, static_cast<int>(arena.GetTroopers().size())));
    if (index >= 0) progression.SetLastPlayedArena(index);
}

}  // namespace Veskar::Mirel::Game
