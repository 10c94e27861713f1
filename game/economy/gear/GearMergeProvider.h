#pragma once

#include <span>

#include "game/economy/gear/GearProviders.h"
#include "game/economy/gear/IGearMergeProvider.h"

namespace Veskar::Mirel::Game {

class GearMergeProvider final : public IGearMergeProvider {
public:
    /// Works on the owner's very list. Both outlive it.
    GearMergeProvider(std::vector<GearPiece>& availableGear, IGearEquipProvider& gearEquipProvider)
        : _availableGear(availableGear), _gearEquipProvider(gearEquipProvider) {}

    std::vector<GearPiece> GetMergeableGear(GearPieceType gearPieceTypeFilter) const override;
    /// The pieces that could merge with this one and are not selected.
    std::vector<GearPiece> GetMergeableGear(const GearPiece& selectedGear) const;

    std::vector<GearPiece> MergeAllGear(std::vector<GearPiece>& mergedGear) override;
    GearPiece MergeSelectedGear() override;

    const std::vector<GearPiece>& GetPiecesSelectedForMerge() const override { return _selectedForMergeGear; }
    bool IsMergeSelectionValid() const override;
    bool HasSelectedForMerge() const override { return !_selectedForMergeGear.empty(); }
    bool IsGearSelectedForMerge(const GearPiece& gearPiece) const override;
    bool IsGearBlockedForMerge(const GearPiece& gearPiece) const override;

    void SelectGearForMerge(const GearPiece& gearPiece) override;
    void DeselectGearForMerge(int selectionIndex) override;
    void DeselectAllForMerge() override { _selectedForMergeGear.clear(); }

private:
    /// The selection outlasts its pieces when all gear is merged, or loaded again.
    bool IsSelectionOwned() const;
    GearPiece MergeGearPieces(std::span<const GearPiece> selectedGearList);

    std::vector<GearPiece>& _availableGear;
    IGearEquipProvider& _gearEquipProvider;
    std::vector<GearPiece> _selectedForMergeGear;
};

}  // namespace Veskar::Mirel::Game
