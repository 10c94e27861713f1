#pragma once

#include <string>

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"

namespace Orvane {
class Sprite;
}

namespace Veskar::Mirel::Game::Squads {

/// One kind of trooper. The name of the asset is its id.
struct TrooperData : Asset {
    std::string DisplayName;
    Sprite* MiniatureIcon = nullptr;  // shown over the actions that need this kind

    ORVANE_MEMBERS(TrooperData, (Asset), DisplayName, MiniatureIcon)
};

}  // namespace Veskar::Mirel::Game::Squads

namespace Veskar::Mirel::Game {
using Squads::TrooperData;
}
