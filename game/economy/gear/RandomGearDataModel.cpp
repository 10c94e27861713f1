/*
 * Readies and checks the odds of a roll. A table with an upside-down level range throws as it
 * loads, before anything can roll with it.
 */
#include "game/economy/gear/RandomGearDataModel.h"

#include "engine/assets/AssetPath.h"
#include "engine/base/Errors.h"
#include "engine/base/Format.h"
#include "game/economy/gear/GearPieceData.h"

namespace Veskar::Mirel::Game {

void RandomGearDataModel::SetCumulativeWeights() {
    GearQualityWeights.Validate();
    GearCategoryWeights.Validate();
}

void RandomGearDataModel::Describe(RulesOf<RandomGearDataModel>& rules) {
    rules.Member(&RandomGearDataModel::GearPieceGroupPath).Form(AssetPath::ReadOf<GearPieceGroupData>);
}

void RandomGearTable::OnLoaded() {
    const RandomGearDataModel& odds = RandomGearData;
    // Equal bounds pass: 2 and 2 makes the level 2 at each roll.
    if (odds.MinLevel > odds.MaxLevel)
        throw Error(Format("\"MinLevel\" {0} is above \"MaxLevel\" {1}", odds.MinLevel, odds.MaxLevel));
}

}  // namespace Veskar::Mirel::Game
