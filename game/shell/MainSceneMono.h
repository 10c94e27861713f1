#pragma once

// The root of the scene between two runs. It takes away what the last run did to the hero's stats, gives him his gear
// and the squad its levels, and starts the next run: in the arena of `StartupSettings`, else the furthest unlocked one.

#include "framework/flow/mono/SceneMono.h"

namespace Veskar::Mirel::Game::Squads {
struct SquadUpgradeGlobalData;
}
namespace Veskar::Mirel::Game::Squads::Upgrades {
class SquadUpgradeService;
}
namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
}

namespace Veskar::Mirel::Game {

struct ArenaProgressionData;
class GameAccount;
struct GameTransitionData;

class MainSceneMono final : public Framework::Flow::Mono::SceneMono {
protected:
    void Kickstart() override;

private:
    /// With the levels of the active account applied.
    Squads::Upgrades::SquadUpgradeService& GetSquadUpgradeService() const;
    GameplaySequencing::ArenaData& NextArena(const GameAccount& account) const;

    GameTransitionData* _gameTransitionData = nullptr;
    ArenaProgressionData* _arenaProgressionData = nullptr;
    Squads::SquadUpgradeGlobalData* _squadUpgradeGlobalData = nullptr;

    ORVANE_MEMBERS(MainSceneMono, (SceneMono), _gameTransitionData, _arenaProgressionData, _squadUpgradeGlobalData)
};

}  // namespace Veskar::Mirel::Game
