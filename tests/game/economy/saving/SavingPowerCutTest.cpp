#include <cstdlib>
#include <filesystem>

#include "tests/game/economy/saving/Launch.h"
#include "tests/support/FaultyDisk.h"

namespace Veskar::Mirel::Game {
namespace {

/// Begins on a phone that holds 1 gem, as its cloud does.
struct CutStory {
    const char* Name;
    void (*Before)(Launch&);  // at the end of the launch before
    void (*Action)(Launch&);  // the launch in which the power goes
    std::set<int> GemsAfter;
};

void JustStart(Launch& game) {
    game.Start();
}

const CutStory k_cutStories[] = {
    {"CloudSave",
     [](Launch&) {},
     [](Launch& game) {
         game.Start();
         game.Await(game.SaveGems(2, true));
     },
     {1, 2}},
    {"NewerCloudCopy", [](Launch& game) { game.AnotherPhoneSaves(SaveWithGems(2)); }, JustStart, {2}},
    {"UnreadableSave", [](Launch& game) { game.ReplaceLocalSave("{"); }, JustStart, {1}},
};

struct SavingPowerCut : testing::TestWithParam<CutStory> {};

TEST_P(SavingPowerCut, NeverCostsTheAccount) {
    const CutStory& story = GetParam();
    const DateTime date = DateTime::Utc(2024, 3, 1);
    const int stride = std::getenv("SOAK") ? 1 : 4;

    std::set<int> found;
    int outcomes = 0;
    for (int step = 0, isCut = true; isCut; step += stride) {
        SCOPED_TRACE(step);
        FaultyDisk disk;
        const TemporaryFolder cloud;
        {
            Launch game(disk.Folder(), date, cloud.Path(), disk);
            game.Start();
            ASSERT_TRUE(game.Await(game.SaveGems(1, true)));
            story.Before(game);
        }
        {
            Launch game(disk.Folder(), date.AddHours(1), cloud.Path(), disk);
            game.AllowAnyLog();
            disk.GoWrongAt(step, DiskFault::Stops);
            Guarded([&] { story.Action(game); });
            isCut = disk.HasGoneWrong();
        }
        disk.ForEachOutcomeOfAPowerCut([&](const std::string& phone, IDisk& survivor) {
            const TemporaryFolder cloudAtTheCut;
            std::filesystem::copy(cloud.Path(), cloudAtTheCut.Path());

            Launch game(phone, date.AddHours(2), cloudAtTheCut.Path(), survivor);
            game.AllowAnyLog();
            game.Start();
            found.insert(game.Gems());
            ++outcomes;
            EXPECT_THAT(game.Events.Sent, testing::IsEmpty()) << "a new account";
        });
    }
    EXPECT_EQ(found, story.GemsAfter);
    RecordProperty("outcomes", outcomes);
}

INSTANTIATE_TEST_SUITE_P(, SavingPowerCut, testing::ValuesIn(k_cutStories),
                         [](const auto& story) { return story.param.Name; });

TEST(SavingOnAFullDisk, GoesOnWithTheAccountInUse) {
    FaultyDisk disk;
    Launch game(disk.Folder(), DateTime::Utc(2024, 3, 1), "", disk);
    game.Start();
    ASSERT_TRUE(game.Await(game.SaveGems(1, true)));
    game.AnotherPhoneSaves(SaveWithGems(2));
    ASSERT_TRUE(game.Await(game.Accounts.CheckForRemoteConflictAsync()));

    disk.GoWrongAt(0, DiskFault::RunsFull);
    EXPECT_THROW(game.Await(game.Accounts.ApplyMergeAsync()), std::system_error);
    EXPECT_EQ(game.Gems(), 1);
    EXPECT_EQ(game.GemsInTheCloud(), 2);

    game.ExpectError("No space left");
    EXPECT_EQ(game.Accounts.CreateNewAccount().Inventory.GetQuantity(CurrencyType::Gold), 5000);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
