#pragma once

// Three pieces of one kind and quality become one of the next quality, at the highest of their levels. It is new to
// the player, comes last in his list, and is worn if one of the three was. Whoever merges saves the list afterwards.

#include <vector>

#include "game/economy/gear/GearPiece.h"

namespace Veskar::Mirel::Game {

struct IGearMergeProvider {
    static constexpr std::size_t k_mergeRequiredCount = 3;

    virtual ~IGearMergeProvider() = default;

    /// Every piece that has enough alike for a merge, alike ones side by side. The filter leaves a slot out.
    virtual std::vector<GearPiece> GetMergeableGear(GearPieceType gearPieceTypeFilter) const = 0;

    /// Merges until nothing is left to merge, the highest levels first. Gives the new pieces that are still there;
    /// `mergedGear` becomes all that were used up, those made on the way too.
    virtual std::vector<GearPiece> MergeAllGear(std::vector<GearPiece>& mergedGear) = 0;
    /// The caller has seen to it that the selection is valid. An empty one gives no piece, nor does one whose pieces
    /// have been used up since.
    virtual GearPiece MergeSelectedGear() = 0;

    /// In the order in which they were selected.
    virtual const std::vector<GearPiece>& GetPiecesSelectedForMerge() const = 0;
    /// Exactly three, all alike, and still the player's.
    virtual bool IsMergeSelectionValid() const = 0;
    virtual bool HasSelectedForMerge() const = 0;
    virtual bool IsGearSelectedForMerge(const GearPiece& gearPiece) const = 0;
    /// It is unlike the first that was selected.
    virtual bool IsGearBlockedForMerge(const GearPiece& gearPiece) const = 0;

    /// Sets no limit.
    virtual void SelectGearForMerge(const GearPiece& gearPiece) = 0;
    virtual void DeselectGearForMerge(int selectionIndex) = 0;
    virtual void DeselectAllForMerge() = 0;
};

}  // namespace Veskar::Mirel::Game
