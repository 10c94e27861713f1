#pragma once

#include <string>
#include <vector>

#include "game/economy/account/GameAccount.h"

namespace Veskar::Mirel::Game {

/// What a restart has to bring back, a line each: "Gold 4800", "oilskin Grey 2 worn", "medic level 1", "Shop Unlocked".
/// Energy is not among it, as it comes back by itself.
std::vector<std::string> BelongingsOf(GameAccount& account);

}  // namespace Veskar::Mirel::Game
