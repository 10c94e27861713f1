#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/common/loot/GearQuality.h"

namespace Veskar::Mirel::Game {

/// The slot in which a piece is worn. Blueprints follow the same order.
enum class GearPieceType { None = -1, Weapon, Necklace, Gloves, Chest, Belt, Shoes };
ORVANE_ENUM(GearPieceType, None, Weapon, Necklace, Gloves, Chest, Belt, Shoes)

/// A piece that the player owns. Two with equal values are still two pieces: compare their addresses.
struct GearPieceState {
    std::string GearId;  // of its kind
    GearQualityType Quality = GearQualityType::Grey;
    int Level = 0;              // the game makes none below 1
    bool DisableMerge = false;  // the player keeps it out of merging
    bool IsEquipped = false;
    bool HasSeenDisplay = false;  // until then it is shown as new
    ORVANE_MEMBERS(GearPieceState, (), GearId, Quality, Level, DisableMerge, IsEquipped, HasSeenDisplay)

    static void Describe(RulesOf<GearPieceState>& rules);
};

using GearPieceStates = std::vector<std::shared_ptr<GearPieceState>>;

}  // namespace Veskar::Mirel::Game
