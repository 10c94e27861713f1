#pragma once

#include "engine/base/Orvane.h"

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

/// The one way into an arena, free of cost: fills the transition data, counts the attempt and sends "arena_start". The
/// run's index is the arena's place in the list, else -1. Gear and squad are applied before; the caller loads the
/// scene.
void StartRun(GameplaySequencing::ArenaData& arena, const RunStartServices& services);

}  // namespace Veskar::Mirel::Game
