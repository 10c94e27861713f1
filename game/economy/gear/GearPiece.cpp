#include "game/economy/gear/GearPiece.h"

namespace Veskar::Mirel::Game {

GearPiece GearPiece::Create(GearPieceData& data, GearQualityType quality, int level) {
    const GearPieceState state{.GearId = data.GearId, .Quality = quality, .Level = level};
    return {std::make_shared<GearPieceState>(state), &data};
}

bool GearExtensions::IsMergeableWith(const GearPieceState& first, const GearPieceState& second) {
    return first.GearId == second.GearId && first.Quality == second.Quality;
}

bool GearExtensions::IsMergeableWith(const GearPiece& first, const GearPieceState& second) {
    return IsMergeableWith(*first.State, second);
}

bool GearExtensions::IsMergeable(const GearPiece& gear) {
    return !gear.State->DisableMerge && gear.State->Quality < gear.Data->MaxGearQuality;
}

bool GearExtensions::IsFilteredBy(const GearPiece& gearPiece, GearPieceType filter) {
    return filter != GearPieceType::None && gearPiece.Data->GearType == filter;
}

}  // namespace Veskar::Mirel::Game
