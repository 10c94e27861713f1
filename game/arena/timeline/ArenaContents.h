#pragma once

// Walks over an arena's data for all that may be shot or dropped in it. What is missing is logged and left out; what
// is named twice is listed twice.

#include <vector>

#include "game/combat/drops/DropData.h"
#include "game/combat/weapons/data/ProjectileData.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

struct ArenaData;

/// The arena's weapons, then those of its troopers, each followed by the shots that it releases, but not by theirs.
std::vector<IProjectileData*> GetAllProjectilesInArena(const ArenaData& arena);

struct ArenaDrops {
    std::vector<DropData*> Drops;  // with the experience that crates and weapons yield; null for a missing bonus drop
    std::vector<DropData*> Experience;
};

/// Those of the drop timeline with what its crates hold, then those of enemies, objectives and weapons.
ArenaDrops GetAllArenaDrops(const ArenaData& arena);

}  // namespace Veskar::Mirel::Game::GameplaySequencing
