/*
 * Rolls the slot first, since it decides which kinds are left to choose from; level and quality do
 * not depend on the kind. The variant with a bias makes the same full roll and then adjusts the
 * quality alone.
 */
#include "game/economy/gear/RandomGearPieceProvider.h"

#include <algorithm>

#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"

namespace Veskar::Mirel::Game {

GearPiece RandomGearPieceProvider::GetRandomGearPiece() const {
    const GearCategoryItem* category = _randomData.GearCategoryWeights.TryGetRandomItem();
    const GearPieceType slot = category ? category->Category : GearPieceType::Weapon;

    // A copy, because the filter below erases from it and the drop table must stay whole for later
    // rolls.
    std::vector<GearPieceData*> candidates = _dropTable.GearPieceData;
    std::erase_if(candidates, [slot](const GearPieceData* kind) { return kind->GearType != slot; });
    if (candidates.empty()) {
        throw Error(Format("Error in RandomGearPieceProvider - no gear pieces of type {0} in GearPieceGroupData {1}",
                           slot, _dropTable.Name()));
    }

    GearPieceData& kind = *candidates[Random::Index(candidates.size())];
    // `Range` leaves out its upper bound: levels 1 to 3 draw from 0 to 2, and the added one gives
    // 1 to 3.
    const int level = Random::Range(_randomData.MinLevel - 1, _randomData.MaxLevel) + 1;
    const QualityItem* quality = _randomData.GearQualityWeights.TryGetRandomItem();
    return GearPiece::Create(kind, quality ? quality->QualityType : GearQualityType::Grey, level);
}

GearPiece RandomGearPieceProviderWithBias::GetRandomGearPieceWithBias(GearQualityType assuredQuality) const {
    GearPiece piece = GetRandomGearPiece();
    // Compares enum values, so `GearQualityType` has to stay ordered from worst to best.
    piece.State->Quality = std::max(piece.State->Quality, assuredQuality);
    return piece;
}

}  // namespace Veskar::Mirel::Game
