#include <set>

#include "game/economy/gear/RandomGearPieceProvider.h"
#include "tests/game/economy/gear/GearWorld.h"

namespace Veskar::Mirel::Game {
namespace {

struct Rolling : testing::Test, GearWorld {
    static RandomGearDataModel Odds(const std::string& json) { return *FromJson<RandomGearDataModel>(json); }
};

TEST_F(Rolling, FollowsTheWeightsOfSlotsAndQualities) {
    const auto& odds = Assets::Require<RandomGearTable>("Data/Gear/DropTables/C_Belt").RandomGearData;
    const RandomGearPieceProvider provider(*Rules.AllGearPieces, odds);
    constexpr int rolls = 20'000;
    std::map<std::string, double> shares;
    for (int roll = 0; roll < rolls; ++roll) {
        const GearPiece piece = provider.GetRandomGearPiece();
        ASSERT_EQ(piece.State->Level, 4);
        shares[piece.State->GearId] += 1. / rolls;
        shares[EnumName(piece.State->Quality)] += 1. / rolls;
    }
    const auto& kinds = Rules.AllGearPieces->GearPieceData;
    for (const GearPieceData* kind : kinds) {
        const double ofItsSlot = (kind->GearType == GearPieceType::Belt ? 3 : 1) / 8.;
        const auto rivals = std::ranges::count(kinds, kind->GearType, &GearPieceData::GearType);
        EXPECT_NEAR(shares[kind->GearId], ofItsSlot / static_cast<double>(rivals), 0.01) << kind->GearId;
    }
    EXPECT_NEAR(shares["Green"], 0.37, 0.01);
    EXPECT_NEAR(shares["Blue"], 0.03, 0.005);
    EXPECT_EQ(shares["Purple"], 0);
}

TEST_F(Rolling, WithoutWeightsGivesACommonWeaponAtAnyLevelOfTheRange) {
    const RandomGearDataModel odds = Odds(R"({"MinLevel": 2, "MaxLevel": 4})");
    std::set<std::string> seen;
    for (int roll = 0; roll < 100; ++roll) {
        const GearPiece piece = RandomGearPieceProvider(*Rules.AllGearPieces, odds).GetRandomGearPiece();
        seen.insert(Format("{0} {1} {2}", piece.Data->GearType, piece.State->Quality, piece.State->Level));
    }
    EXPECT_THAT(seen, testing::ElementsAre("Weapon Grey 2", "Weapon Grey 3", "Weapon Grey 4"));
}

TEST_F(Rolling, AnAssuredQualityOnlyRaises) {
    const RandomGearDataModel odds = Odds(R"({"GearQualityWeights": {"m_items": [
        {"Item": {"QualityType": 1}, "Weight": 1}, {"Item": {"QualityType": 3}, "Weight": 1}]}})");
    const RandomGearPieceProviderWithBias provider(*Rules.AllGearPieces, odds);
    std::set<GearQualityType> seen;
    for (int roll = 0; roll < 100; ++roll) seen.insert(provider.GetRandomGearPieceWithBias(Blue).State->Quality);
    EXPECT_THAT(seen, testing::ElementsAre(Blue, Purple));
}

TEST_F(Rolling, FailsForASlotThatTheTableLacks) {
    const RandomGearDataModel odds = Odds(R"({"GearCategoryWeights": {"m_items": [{"Item": {}, "Weight": 1}]}})");
    EXPECT_THAT(
        [&] { RandomGearPieceProvider(*Rules.DefaultGear, odds).GetRandomGearPiece(); },
        testing::ThrowsMessage<Error>(testing::StrEq(
            "Error in RandomGearPieceProvider - no gear pieces of type Belt in GearPieceGroupData DefaultGear")));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
