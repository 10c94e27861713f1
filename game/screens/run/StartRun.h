#pragma once

// The one way into an arena. Gear and squad are applied before, and the caller loads the scene.

#include "game/common/loot/Currency.h"

namespace Veskar::Game::Services::Analytics {
class AnalyticsService;
}
namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
}
namespace Veskar::Mirel::Game::Squads::Upgrades {
class SquadUpgradeService;
}

namespace Veskar::Mirel::Game {

struct ArenaProgressionData;
class GameAccount;
struct GameTransitionData;

struct RunStartServices {
    GameAccount& Account;
    const ArenaProgressionData& Arenas;
    const Squads::Upgrades::SquadUpgradeService& Squad;
    Veskar::Game::Services::Analytics::AnalyticsService& Analytics;
    GameTransitionData& TransitionData;
};

struct EntryCost {
    CurrencyType Currency = CurrencyType::Empty;
    int Quantity = 0;
};

/// What every run has unless a tester chooses otherwise: the hero, and the arena's first wave.
void SelectHeroAndFirstWave(GameTransitionData& transitionData);
/// With its own troopers.
void SelectArena(GameplaySequencing::ArenaData& arena, GameTransitionData& transitionData);
/// For the arena, index, wave and hero that the transition data holds: adds the squad, counts the attempt and sends
/// "arena_start". The caller has taken the cost.
void StartSelectedRun(const EntryCost& paid, const RunStartServices& services);
/// Both, from the first wave and free of cost. The run's index is the arena's place in the list, else -1.
void StartRun(GameplaySequencing::ArenaData& arena, const RunStartServices& services);
/// For one that cannot go on to its first frame: leads to the main menu, which says so.
void RefuseRun(GameTransitionData& transitionData);

}  // namespace Veskar::Mirel::Game
