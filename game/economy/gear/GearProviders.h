#pragma once

// The sides of `GearService`, for those who need only one.

#include <string>
#include <vector>

#include "game/economy/gear/GearPiece.h"

namespace Veskar::Mirel::Game {

struct IGearEquipProvider {
    virtual ~IGearEquipProvider() = default;
    /// Takes off what is worn in the piece's slot first. A piece that the player does not own is logged, and no more.
    virtual void EquipGear(const GearPieceState& gearState, bool saveOnEquip) = 0;
    /// Nothing happens to a free slot.
    virtual void UnEquipGear(GearPieceType gearPieceType) = 0;
};

struct IGearPieceAdder {
    virtual ~IGearPieceAdder() = default;
    /// They come last in the player's list, which is written to the account.
    virtual void AddGear(const std::vector<GearPiece>& gearPieces) = 0;
};

struct IGearIconProvider {
    virtual ~IGearIconProvider() = default;
    /// Null for an id that is not in the catalogue.
    virtual Sprite* GetIconById(const std::string& gearId) const = 0;
};

struct IGearPieceDataProvider {
    virtual ~IGearPieceDataProvider() = default;
    /// Null for an id that is not in the catalogue.
    virtual GearPieceData* GetGearPieceDataById(const std::string& gearId) const = 0;
};

}  // namespace Veskar::Mirel::Game
