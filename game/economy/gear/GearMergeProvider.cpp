#include "game/economy/gear/GearMergeProvider.h"

#include <algorithm>
#include <utility>

namespace Veskar::Mirel::Game {

namespace {

using Pieces = std::vector<GearPiece>;

constexpr std::size_t k_piecesPerMerge = IGearMergeProvider::k_mergeRequiredCount;

int LevelOf(const GearPiece& piece) {
    return piece.State->Level;
}

bool Holds(const Pieces& pieces, const GearPiece& piece) {
    return std::ranges::find(pieces, piece) != pieces.end();
}

/// The mergeable pieces by kind and quality. Both the groups and their members keep the order of the list.
std::vector<Pieces> MergeableGroupsOf(const Pieces& pieces) {
    std::vector<Pieces> groups;
    for (const GearPiece& piece : pieces) {
        if (!GearExtensions::IsMergeable(piece)) continue;
        const auto alike = std::ranges::find_if(
            groups, [&](const Pieces& group) { return GearExtensions::IsMergeableWith(group.front(), *piece.State); });
        (alike == groups.end() ? groups.emplace_back() : *alike).push_back(piece);
    }
    return groups;
}

/// What can be merged right now, the highest levels first.
std::vector<Pieces> TriplesOf(Pieces pieces) {
    std::ranges::stable_sort(pieces, std::greater(), LevelOf);

    std::vector<Pieces> triples;
    for (const Pieces& group : MergeableGroupsOf(pieces)) {
        for (std::size_t end = k_piecesPerMerge; end <= group.size(); end += k_piecesPerMerge)
            triples.emplace_back(&group[end - k_piecesPerMerge], group.data() + end);
    }
    return triples;
}

}  // namespace

Pieces GearMergeProvider::GetMergeableGear(GearPieceType gearPieceTypeFilter) const {
    Pieces mergeable;
    for (const Pieces& group : MergeableGroupsOf(_availableGear)) {
        if (group.size() >= k_mergeRequiredCount && !GearExtensions::IsFilteredBy(group.front(), gearPieceTypeFilter))
            mergeable.insert(mergeable.end(), group.begin(), group.end());
    }
    return mergeable;
}

Pieces GearMergeProvider::GetMergeableGear(const GearPiece& selectedGear) const {
    Pieces partners;
    for (const GearPiece& piece : _availableGear) {
        if (GearExtensions::IsMergeable(piece) && GearExtensions::IsMergeableWith(piece, *selectedGear.State) &&
            !IsGearSelectedForMerge(piece))
            partners.push_back(piece);
    }
    return partners;
}

Pieces GearMergeProvider::MergeAllGear(Pieces& mergedGear) {
    mergedGear.clear();
    Pieces results;

    // What one pass makes, only the next may merge again.
    for (auto pass = TriplesOf(_availableGear); !pass.empty(); pass = TriplesOf(_availableGear)) {
        for (const Pieces& triple : pass) {
            for (const GearPiece& piece : triple) {
                mergedGear.push_back(piece);
                std::erase(results, piece);
            }
            results.push_back(MergeGearPieces(triple));
        }
    }
    return results;
}

GearPiece GearMergeProvider::MergeSelectedGear() {
    if (!IsSelectionOwned()) DeselectAllForMerge();
    return MergeGearPieces(std::exchange(_selectedForMergeGear, {}));
}

bool GearMergeProvider::IsMergeSelectionValid() const {
    return _selectedForMergeGear.size() == k_mergeRequiredCount && IsSelectionOwned() &&
           std::ranges::none_of(_selectedForMergeGear,
                                [this](const GearPiece& piece) { return IsGearBlockedForMerge(piece); });
}

bool GearMergeProvider::IsSelectionOwned() const {
    return std::ranges::all_of(_selectedForMergeGear,
                               [this](const GearPiece& piece) { return Holds(_availableGear, piece); });
}

bool GearMergeProvider::IsGearSelectedForMerge(const GearPiece& gearPiece) const {
    return Holds(_selectedForMergeGear, gearPiece);
}

bool GearMergeProvider::IsGearBlockedForMerge(const GearPiece& gearPiece) const {
    return HasSelectedForMerge() && !GearExtensions::IsMergeableWith(_selectedForMergeGear.front(), *gearPiece.State);
}

void GearMergeProvider::SelectGearForMerge(const GearPiece& gearPiece) {
    if (!IsGearSelectedForMerge(gearPiece)) _selectedForMergeGear.push_back(gearPiece);
}

void GearMergeProvider::DeselectGearForMerge(int selectionIndex) {
    if (selectionIndex < 0 || selectionIndex >= std::ssize(_selectedForMergeGear)) return;
    _selectedForMergeGear.erase(_selectedForMergeGear.begin() + selectionIndex);
}

GearPiece GearMergeProvider::MergeGearPieces(std::span<const GearPiece> selectedGearList) {
    if (selectedGearList.empty()) return {};

    const GearPiece& first = selectedGearList.front();
    const auto nextQuality = static_cast<GearQualityType>(static_cast<int>(first.State->Quality) + 1);
    const int highestLevel = LevelOf(std::ranges::max(selectedGearList, {}, LevelOf));
    GearPiece result = GearPiece::Create(*first.Data, nextQuality, highestLevel);

    // Taking off writes the list to the account, so it comes while the list is still whole.
    const bool wasWorn =
        std::ranges::any_of(selectedGearList, [](const GearPiece& piece) { return piece.State->IsEquipped; });
    if (wasWorn) _gearEquipProvider.UnEquipGear(first.Data->GearType);

    for (const GearPiece& piece : selectedGearList) std::erase(_availableGear, piece);
    _availableGear.push_back(result);

    if (wasWorn) _gearEquipProvider.EquipGear(*result.State, true);
    return result;
}

}  // namespace Veskar::Mirel::Game
