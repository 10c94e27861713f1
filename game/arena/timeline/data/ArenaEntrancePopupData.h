#pragma once

#include <string>

#include "engine/assets/Asset.h"

namespace Veskar::Mirel::Game {

/// What the commander says before an arena begins.
struct ArenaEntrancePopupData : Asset {
    float Duration = 0;  // unscaled seconds before the player can go on
    std::string TapToContinueText;
    std::string CommanderText;

    ORVANE_MEMBERS(ArenaEntrancePopupData, (Asset), Duration, TapToContinueText, CommanderText)
};

}  // namespace Veskar::Mirel::Game
