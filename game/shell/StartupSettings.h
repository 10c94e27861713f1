#pragma once

#include <string>

#include "engine/base/Orvane.h"

namespace Veskar::Mirel::Game {

/// A `Global`, for whoever starts the program to change.
struct StartupSettings {
    std::string ArenaPath;   // of every run, with no menu between them; empty: the player chooses
    bool SkipsMenu = false;  // without a path too: then each run is in the furthest unlocked arena
};

}  // namespace Veskar::Mirel::Game
