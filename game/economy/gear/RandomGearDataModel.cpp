#include "game/economy/gear/RandomGearDataModel.h"

#include "engine/assets/AssetPath.h"
#include "game/economy/gear/GearPieceData.h"

namespace Veskar::Mirel::Game {

void RandomGearDataModel::SetCumulativeWeights() {
    GearQualityWeights.Validate();
    GearCategoryWeights.Validate();
}

void RandomGearDataModel::Describe(RulesOf<RandomGearDataModel>& rules) {
    rules.Member(&RandomGearDataModel::GearPieceGroupPath).Form(AssetPath::ReadOf<GearPieceGroupData>);
}

}  // namespace Veskar::Mirel::Game
