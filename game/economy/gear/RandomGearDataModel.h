#pragma once

// The odds of a roll, in data assets and in the shop's settings alike. It is ready for rolls when it has been read.
//
//     { "GearPieceGroupPath": "Data/Gear/AllGearPieces", "MinLevel": 2, "MaxLevel": 2,
//       "GearQualityWeights": { "m_items": [{ "Item": { "QualityType": "Green" }, "Weight": 20 }] },
//       "GearCategoryWeights": { "m_items": [{ "Item": { "Category": "Chest" }, "Weight": 3 }] } }

#include <string>

#include "engine/assets/Asset.h"
#include "game/economy/gear/Items.h"
#include "services/weightedcollections/WeightedItemCollection.h"

namespace Veskar::Mirel::Game {

using WeightedQuality = Framework::WeightedCollections::BaseWeightedItem<QualityItem>;
using WeightedCategory = Framework::WeightedCollections::BaseWeightedItem<GearCategoryItem>;

struct RandomGearDataModel {
    /// After a weight was changed in code.
    void SetCumulativeWeights();

    static void Describe(RulesOf<RandomGearDataModel>& rules);

    std::string GearPieceGroupPath;  // of the `GearPieceGroupData` to draw from
    Framework::WeightedCollections::WeightedItemCollection<WeightedQuality> GearQualityWeights;    // none: `Grey`
    Framework::WeightedCollections::WeightedItemCollection<WeightedCategory> GearCategoryWeights;  // none: `Weapon`
    int MinLevel = 0;
    int MaxLevel = 0;  // included

    ORVANE_MEMBERS(RandomGearDataModel, (), GearPieceGroupPath, GearQualityWeights, GearCategoryWeights, MinLevel,
                   MaxLevel)
};

/// Odds with a path of their own, for the drops that share them.
struct RandomGearTable : Asset {
    /// Throws if its least level is above its greatest.
    void OnLoaded() override;

    RandomGearDataModel RandomGearData;

    ORVANE_MEMBERS(RandomGearTable, (Asset), RandomGearData)
};

}  // namespace Veskar::Mirel::Game
