#pragma once

#include "engine/assets/Asset.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
struct ArenaData;
}

namespace Veskar::Mirel::Game::UI::Data {

struct MinDurationForArenaData {
    float MinDurationSeconds = 0;  // by the arena's clock
    GameplaySequencing::ArenaData* ArenaForMinSurvival = nullptr;

    ORVANE_MEMBERS(MinDurationForArenaData, (), MinDurationSeconds, ArenaForMinSurvival)
};

/// How long the player has to last, and where, for each feature.
struct UnlocksCriteriaData : Asset {
    static constexpr const char* ResourcePath = "Data/Unlocks/UnlocksCriteriaData";

    MinDurationForArenaData ShopMinDuration;
    MinDurationForArenaData JoystickMinDuration;
    float MaxDurationForJoystickInputToMarkAsSeen = 0;  // who steers sooner in the joystick's arena needs no lesson
    MinDurationForArenaData XpMinDuration;
    MinDurationForArenaData SquadBeaconDuration;
    MinDurationForArenaData SquadMetaArenaDuration;

    ORVANE_MEMBERS(UnlocksCriteriaData, (Asset), ShopMinDuration, JoystickMinDuration,
                   MaxDurationForJoystickInputToMarkAsSeen, XpMinDuration, SquadBeaconDuration, SquadMetaArenaDuration)
};

}  // namespace Veskar::Mirel::Game::UI::Data
