#pragma once

// Walks over an arena's data for all that may be shot or dropped in it. What is missing is logged and left out; what
// is named twice is listed twice.

#include <vector>

#include "game/arena/troopers/SquadMemberUpgradeState.h"
#include "game/combat/drops/DropData.h"
#include "game/combat/weapons/data/WeaponData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

struct ArenaData;

/// All that these troopers may carry, with the better weapons that they have bought.
std::vector<WeaponData*> GetSquadWeapons(const std::vector<Squads::TrooperUpgrades>& squad);

/// The arena's weapons, those of its troopers and turrets, then `otherWeapons`; each followed by what it releases.
std::vector<IProjectileData*> GetAllProjectilesInArena(const ArenaData& arena,
                                                       const std::vector<WeaponData*>& otherWeapons = {});

struct ArenaDrops {
    std::vector<DropData*> Drops;  // with the experience that crates and weapons yield; null for a missing bonus drop
    std::vector<DropData*> Experience;
};

/// Those of the drop timeline with what its crates hold, then those of enemies, objectives and weapons.
ArenaDrops GetAllArenaDrops(const ArenaData& arena, const std::vector<WeaponData*>& otherWeapons = {});

}  // namespace Veskar::Mirel::Game::GameplaySequencing
