#include "tests/game/economy/gear/GearWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct Merging : testing::Test, GearWorld {
    IGearMergeProvider& Merger() { return Gear->GetGearMergeProvider(); }

    std::vector<GearPiece> MergeAll() {
        std::vector<GearPiece> results = Merger().MergeAllGear(UsedUp);
        Gear->SaveExistingGear();
        return results;
    }

    std::vector<GearPiece> UsedUp;
};

TEST_F(Merging, TheHighestLevelsGoFirstAndTheBestOfThemIsKept) {
    for (const int level : {2, 4, 1, 5, 3}) Give("oilskin", Grey, level).State->HasSeenDisplay = true;
    const std::vector<GearPiece> results = MergeAll();
    EXPECT_THAT(Stored(), ElementsAre("oilskin Grey 2", "oilskin Grey 1", "oilskin Green 5"));
    ASSERT_EQ(results.size(), 1u);
    EXPECT_FALSE(results[0].State->HasSeenDisplay);
}

TEST_F(Merging, GoesOnWithWhatItMadeUpToTheKindsBestQuality) {
    Gear->GetGearPieceDataById("waders")->MaxGearQuality = Green;
    for (int copy = 0; copy < 9; ++copy) {
        Give("oilskin");
        Give("waders");
    }
    const std::vector<GearPiece> results = MergeAll();
    EXPECT_THAT(Stored(), ElementsAre("waders Green 1", "waders Green 1", "waders Green 1", "oilskin Blue 1"));
    EXPECT_EQ(results, Gear->GetAllUnEquippedGear());
    EXPECT_EQ(UsedUp.size(), 9u + 9 + 3);

    EXPECT_THAT(MergeAll(), IsEmpty());
    EXPECT_THAT(UsedUp, IsEmpty());
}

TEST_F(Merging, OffersWholeGroupsOfThreeOrMoreThatThePlayerAllows) {
    std::vector<GearPiece> coats;
    for (int copy = 0; copy < 4; ++copy) {
        coats.push_back(Give("oilskin"));
        Give("harpoon", Purple);
        Gear->SetGearMergeStatus(*Give("waders").State, copy < 2);
    }
    Give("oilskin", Green);
    EXPECT_EQ(Merger().GetMergeableGear(GearPieceType::None), coats);
    EXPECT_THAT(Merger().GetMergeableGear(GearPieceType::Chest), IsEmpty());
}

TEST_F(Merging, TheFirstSelectedBlocksAllThatIsUnlikeIt) {
    const GearPiece first = Give("oilskin"), second = Give("oilskin"), third = Give("oilskin");
    const GearPiece better = Give("oilskin", Green), other = Give("waders");
    EXPECT_FALSE(Merger().IsGearBlockedForMerge(other));

    for (const GearPiece& piece : {first, first, second}) Merger().SelectGearForMerge(piece);
    EXPECT_FALSE(Merger().IsMergeSelectionValid());
    EXPECT_TRUE(Merger().IsGearBlockedForMerge(better) && Merger().IsGearBlockedForMerge(other));
    EXPECT_FALSE(Merger().IsGearBlockedForMerge(third) || Merger().IsGearSelectedForMerge(third));
    EXPECT_THAT(dynamic_cast<GearMergeProvider&>(Merger()).GetMergeableGear(first), ElementsAre(third));

    Merger().SelectGearForMerge(better);
    EXPECT_FALSE(Merger().IsMergeSelectionValid());
    for (const int index : {3, -1, 2}) Merger().DeselectGearForMerge(index);
    Merger().SelectGearForMerge(third);
    EXPECT_TRUE(Merger().IsMergeSelectionValid());

    Merger().DeselectAllForMerge();
    EXPECT_FALSE(Merger().MergeSelectedGear());
}

TEST_F(Merging, PiecesThatWereUsedUpWhileSelectedDoNotMergeAgain) {
    for (int piece = 0; piece < 3; ++piece) Merger().SelectGearForMerge(Give("oilskin"));
    std::vector<GearPiece> used;
    Merger().MergeAllGear(used);
    EXPECT_TRUE(Merger().HasSelectedForMerge());
    EXPECT_FALSE(Merger().IsMergeSelectionValid());

    EXPECT_FALSE(Merger().MergeSelectedGear());
    Gear->SaveExistingGear();
    EXPECT_THAT(Stored(), ElementsAre("oilskin Green 1"));
}

TEST_F(Merging, AWornPieceHandsItsPlaceOnAndTheAccountNeverLacksAPiece) {
    for (const GearPiece& piece : {Give("oilskin"), Wear("oilskin", Grey, 2), Give("oilskin", Grey, 4)})
        Merger().SelectGearForMerge(piece);
    Referable listener;
    std::vector<std::size_t> storedCounts;
    Gear->OnGearInventoryChanged.Subscribe(&listener, [&] { storedCounts.push_back(Stored().size()); });

    const GearPiece result = Merger().MergeSelectedGear();
    EXPECT_EQ(Gear->GetEquippedGear(GearPieceType::Chest), result);
    EXPECT_FLOAT_EQ(HeroData.MaxHealth.GetValue(), (100 + 30 + 3 * 10) * 1.05f);
    EXPECT_THAT(Stored(), ElementsAre("oilskin Green 4 worn"));
    EXPECT_THAT(storedCounts, ElementsAre(3, 1));
    EXPECT_FALSE(Merger().HasSelectedForMerge());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
