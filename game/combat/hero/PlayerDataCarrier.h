#pragma once

#include "engine/assets/Asset.h"

namespace Veskar::Mirel::Game {

class PlayerData;

/// Brings the hero's data into a scene. What carries all the inputs of a run derives from it.
struct PlayerDataCarrier : Asset {
    Game::PlayerData* PlayerData = nullptr;

    ORVANE_MEMBERS(PlayerDataCarrier, (Asset), PlayerData)
};

}  // namespace Veskar::Mirel::Game
