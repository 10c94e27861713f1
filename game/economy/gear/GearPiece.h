#pragma once

#include <memory>

#include "game/economy/gear/GearPieceData.h"

namespace Veskar::Mirel::Game {

/// One piece of gear: its state, and the kind that the state's id names. Copies stand for the same piece, and two
/// pieces stay two however alike they are. Where there is no piece, both halves are null.
struct GearPiece {
    /// A piece that nobody owns yet: not worn, and not seen.
    static GearPiece Create(GearPieceData& data, GearQualityType quality, int level);

    explicit operator bool() const { return State != nullptr; }
    bool operator==(const GearPiece&) const = default;

    std::shared_ptr<GearPieceState> State;
    GearPieceData* Data = nullptr;
};

namespace GearExtensions {

/// Of one kind and one quality, whatever their levels and flags.
bool IsMergeableWith(const GearPieceState& first, const GearPieceState& second);
bool IsMergeableWith(const GearPiece& first, const GearPieceState& second);
/// The player allows it, and there is a better quality to reach.
bool IsMergeable(const GearPiece& gear);
/// `None` filters nothing.
bool IsFilteredBy(const GearPiece& gearPiece, GearPieceType filter);

}  // namespace GearExtensions
}  // namespace Veskar::Mirel::Game
