#include <cstdlib>
#include <filesystem>

#include "engine/base/Tasks.h"
#include "tests/game/economy/saving/Launch.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/Files.h"
#include "tests/support/Soak.h"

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
    {"DeviceSave",
     [](Launch&) {},
     [](Launch& game) {
         game.Start();
         game.SaveGems(2, false);
     },
     {1, 2}},
    // The upload arrives though the disk has stopped before it.
    {"CloudSave",
     [](Launch&) {},
     [](Launch& game) {
         game.Start();
         game.Await(game.SaveGems(2, true));
     },
     {2}},
    {"NewerCloudCopy", [](Launch& game) { game.AnotherPhoneSaves(SaveWithGems(2)); }, JustStart, {2}},
    {"UnreadableSave", [](Launch& game) { game.ReplaceLocalSave("{"); }, JustStart, {1}},
};

struct SavingPowerCut : testing::TestWithParam<CutStory> {};

TEST_P(SavingPowerCut, NeverCostsTheAccount) {
    const CutStory& story = GetParam();
    const DateTime date = DateTime::Utc(2024, 3, 1);
    const int stride = SoakSize(4, 1);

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
            EXPECT_THAT(game.Events.Names, testing::IsEmpty()) << "a new account";
        });
    }
    EXPECT_EQ(found, story.GemsAfter);
    RecordProperty("outcomes", outcomes);
}

INSTANTIATE_TEST_SUITE_P(, SavingPowerCut, testing::ValuesIn(k_cutStories),
                         [](const auto& story) { return story.param.Name; });

/// Wherever a disk fails while it takes the cloud's copy, the game plays that copy, and saves over no other.
TEST(SavingOnADiskThatFailsOnce, TakesTheCloudCopyAllTheSame) {
    for (const bool hasLostItsSave : {true, false}) {
        for (int step = 0, hasFailed = true; hasFailed; ++step) {
            SCOPED_TRACE(Format("lost: {0}, step {1}", hasLostItsSave, step));
            FaultyDisk disk;
            Launch game(disk.Folder(), DateTime::Utc(2024, 3, 1), "", disk);
            game.Start();
            ASSERT_TRUE(game.Await(game.SaveGems(1, true)));
            game.AnotherPhoneSaves(SaveWithGems(2));
            if (hasLostItsSave) game.PlayerStates.DeleteSave();

            game.AllowAnyLog();
            disk.GoWrongAt(step, DiskFault::FailsOnce);
            const AnyTask taking = hasLostItsSave ? AnyTask(game.Accounts.TryLoadRemoteAccountAsync())
                                                  : AnyTask(game.Accounts.CheckForRemoteConflictAsync());
            game.Await(WhenAny({taking}));
            hasFailed = disk.HasGoneWrong();

            EXPECT_EQ(game.Gems(), 2);
            disk.Recover();
            EXPECT_TRUE(game.Await(game.SaveGems(3, true)));
            EXPECT_EQ(game.GemsInTheCloud(), 3);
        }
    }
}

struct SavingOnAFullDisk : testing::Test {
    SavingOnAFullDisk() {
        Game.emplace(Disk.Folder(), DateTime::Utc(2024, 3, 1), "", Disk).Start();
        EXPECT_TRUE(Game->Await(Game->SaveGems(1, true)));
        Game->AllowAnyLog();
    }

    FaultyDisk Disk;
    std::optional<Launch> Game;
};

TEST_F(SavingOnAFullDisk, ProgressReachesTheCloudAndComesBackFromThere) {
    Game->Accounts.ActiveAccount()->Strings().Set("long", std::string(8192, '.'));  // than the place of the copy
    Game->SaveGems(2, false);  // what the disk still holds is unsent too
    Game->Run(2);
    Disk.GoWrongAt(0, DiskFault::RunsFull);
    EXPECT_TRUE(Game->Await(Game->SaveGems(3, true)));
    EXPECT_TRUE(Game->Await(Game->SaveGems(4, true)));
    EXPECT_TRUE(Game->Await(Game->SaveGems(5, false))) << "the cloud takes it, though only the device was asked";

    Game.reset();
    Disk.Recover();
    Launch next(Disk.Folder(), DateTime::Utc(2024, 3, 2), "", Disk);
    next.AllowAnyLog();
    next.Start();
    EXPECT_EQ(next.Gems(), 5);
}

TEST_F(SavingOnAFullDisk, TheSecondCopyMakesRoomAndComesBack) {
    Disk.GoWrongAt(0, DiskFault::RunsFull);
    EXPECT_TRUE(Game->Await(Game->SaveGems(2, true)));
    Game.reset();

    // Were it only in the cloud, an offline run would now make an older save the later one.
    Launch next(Disk.Folder(), DateTime::Utc(2024, 3, 2), "", Disk);
    next.Start(/*isOnline=*/false);
    EXPECT_EQ(next.Gems(), 2);
    const std::string record = Disk.Folder() + "/" + k_recordStem + ".ds";
    EXPECT_EQ(ContentOf(record), ContentOf(record + ".copy"));
}

/// Such as one of a newer build, whose record is damaged besides.
TEST_F(SavingOnAFullDisk, AnUnreadableSaveIsSetAsideWhole) {
    const std::string record = k_recordStem + std::string(".ds"), save = R"({"AccountData":{"Ints":7}})";
    Game->ReplaceLocalSave(save);
    Game->Files->CopyFileAndOverwrite(record, record + ".copy");
    Game.reset();
    std::filesystem::resize_file(Disk.Folder() + "/" + record, 20);

    Launch next(Disk.Folder(), DateTime::Utc(2024, 3, 2), "", Disk);
    next.AllowAnyLog();
    Disk.GoWrongAt(0, DiskFault::RunsFull);
    next.Start(/*isOnline=*/false);
    const std::string aside = next.EncryptedFiles->LoadFile(k_recordStem + std::string(".unreadable-1.ds"));
    EXPECT_EQ(JsonValue::Parse(aside)["PlayerState"]["Data"], JsonValue(save));
}

TEST_F(SavingOnAFullDisk, TheCloudCopyIsPlayedThoughItCannotBeStored) {
    Game->AnotherPhoneSaves(SaveWithGems(2));
    Game->SaveGems(3, false);
    Game->AnotherPhoneSaves(SaveWithGems(4));
    ASSERT_TRUE(Game->Await(Game->Accounts.CheckForRemoteConflictAsync()));

    Disk.GoWrongAt(0, DiskFault::RunsFull);
    Game->Await(Game->Accounts.ApplyMergeAsync());
    EXPECT_EQ(Game->Gems(), 4);
    EXPECT_TRUE(Game->Await(Game->SaveGems(5, true)));
    EXPECT_EQ(Game->GemsInTheCloud(), 5);
}

TEST_F(SavingOnAFullDisk, ANewAccountStaysThoughItCannotBeSaved) {
    Game->PlayerStates.DeleteSave();
    Disk.GoWrongAt(0, DiskFault::RunsFull);
    EXPECT_EQ(Game->Accounts.CreateNewAccount().Inventory.GetQuantity(CurrencyType::Gold), 5000);
    EXPECT_THROW(Game->Await(Game->SaveGems(3, true)), std::system_error);
    EXPECT_EQ(Game->GemsInTheCloud(), 1) << "a new account has replaced a save that it never saw";
}

}  // namespace
}  // namespace Veskar::Mirel::Game
