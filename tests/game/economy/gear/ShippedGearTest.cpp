// What the rules of gear take for granted in its data.

#include "game/economy/gear/RandomGearDataModel.h"
#include "tests/game/economy/gear/GearWorld.h"

namespace Veskar::Mirel::Game {
namespace {

struct ShippedGear : testing::Test, GearWorld {};

TEST_F(ShippedGear, EveryKindIsInTheCatalogueAndHasEveryQuality) {
    const auto kinds = Assets::LoadAll<GearPieceData>("Data/Gear");
    EXPECT_THAT(Rules.AllGearPieces->GearPieceData, testing::UnorderedElementsAreArray(kinds));

    for (const GearPieceData* kind : kinds) {
        SCOPED_TRACE(kind->GearId);
        EXPECT_TRUE(kind->GearIcon);
        EXPECT_EQ(kind->WeaponData != nullptr, kind->GearType == GearPieceType::Weapon);
        EXPECT_EQ(EnumName(kind->GetBluePrintCurrency()), EnumName(kind->GearType) + "BluePrint");
        int before = 0;
        for (const GearQualityType quality : EnumValues<GearQualityType>()) {
            EXPECT_GT(kind->GetQualityBaseStatValue(quality), before);
            before = kind->GetQualityBaseStatValue(quality);
        }
    }
}

TEST_F(ShippedGear, EveryQualityHasALookAndAPriceForEachOfItsLevels) {
    for (const GearQualityType quality : EnumValues<GearQualityType>()) {
        EXPECT_TRUE(Rules.GetQualityDisplayData(quality));
        EXPECT_LE(Rules.GetQualityMaxLevel(quality), std::ssize(Rules.LevelUpCosts));
    }
    for (const auto& [level, gold] : {std::pair{0, 100}, {2, 200}, {30, 3000}, {40, 3000}})
        EXPECT_EQ(Rules.GetLevelUpCostForLevel(level).CurrencyAmount, gold) << level;
}

TEST_F(ShippedGear, NoDropTableCanFailOrPassALevelCap) {
    const auto tables = Assets::LoadAll<RandomGearTable>("Data/Gear");
    ASSERT_FALSE(tables.empty());
    for (const RandomGearTable* table : tables) {
        SCOPED_TRACE(table->Name());
        const RandomGearDataModel& odds = table->RandomGearData;
        const auto& kinds = Assets::Require<GearPieceGroupData>(odds.GearPieceGroupPath).GearPieceData;
        for (const WeightedCategory& slot : odds.GearCategoryWeights.Items())
            EXPECT_GT(std::ranges::count(kinds, slot.Item.Category, &GearPieceData::GearType), 0);
        for (const WeightedQuality& quality : odds.GearQualityWeights.Items())
            EXPECT_LE(odds.MaxLevel, Rules.GetQualityMaxLevel(quality.Item.QualityType));
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
