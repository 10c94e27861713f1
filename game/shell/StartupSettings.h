#pragma once

#include <string>

#include "engine/base/Orvane.h"

namespace Veskar::Mirel::Game {

/// A `Global`, for whoever starts the program to change.
struct StartupSettings {
    std::string ArenaPath;  // of every run; empty: the player's progress decides
};

}  // namespace Veskar::Mirel::Game
