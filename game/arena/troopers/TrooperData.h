#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"
#include "game/combat/weapons/data/WeaponData.h"

namespace Orvane {
class Sprite;
}

namespace Veskar::Mirel::Game::Squads {

/// One kind of trooper. The name of the asset is its id.
struct TrooperData : Asset {
    std::string DisplayName;
    Sprite* MiniatureIcon = nullptr;  // shown over the actions that need this kind
    bool HasWeapons = false;
    std::vector<WeaponEquipData> Weapons;

    ORVANE_MEMBERS(TrooperData, (Asset), DisplayName, MiniatureIcon, HasWeapons, Weapons)
};

}  // namespace Veskar::Mirel::Game::Squads

namespace Veskar::Mirel::Game {
using Squads::TrooperData;
}
