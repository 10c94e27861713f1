#pragma once

// The inputs of a run. Whoever starts one fills this asset and loads the arena's scene, which reads it. Nothing resets
// it in between.

#include <vector>

#include "game/arena/troopers/SquadMemberUpgradeState.h"
#include "game/combat/hero/PlayerDataCarrier.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
}

namespace Veskar::Mirel::Game {

inline constexpr const char* StartupSceneName = "StartupScene";
inline constexpr const char* MainSceneName = "MainScene";
inline constexpr const char* GameSceneName = "GameScene";

/// A screen that has survived the load of a scene, and covers it until it is ready.
struct IDestroyableTransition {
    virtual ~IDestroyableTransition() = default;
    virtual void DestroyView() = 0;
};

struct GameTransitionData : PlayerDataCarrier {
    static constexpr const char* ResourcePath = "Variables/GameTransitionData";
    static constexpr int FirstArenaIndex = -1;

    GameplaySequencing::ArenaData* ArenaData = nullptr;
    int StartingWaveIndex = 0;  // the item of the timeline to begin with
    int ArenaProgressionIndex = 0;
    std::vector<Squads::TrooperUpgrades> SquadMemberUpgrades;
    Stat MaxSquadSize;
    float TokenRewardSeconds = 0;
    Ref<IDestroyableTransition> TransitionView;
    bool WasRefused = false;  // the arena would not open; the main menu says so, and then forgets it

    ORVANE_MEMBERS(GameTransitionData, (PlayerDataCarrier))
};

}  // namespace Veskar::Mirel::Game
