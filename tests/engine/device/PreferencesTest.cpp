#include <filesystem>
#include <fstream>

#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/Preferences.h"
#include "engine/device/TemporaryFolder.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

/// One run of the game over a data folder that outlasts it.
struct RunIn : TestWorld {
    explicit RunIn(const std::string& folder) { Device::Settings().DataFolder = folder; }
};

TEST(Preferences, AreOnDiskByTheEndOfTheFrameAndComeBackAsTheyWere) {
    const TemporaryFolder data;
    const std::string awkward = "two\nlines, \"quotes\" and \\";
    {
        RunIn run(data.Path());
        Preferences::SetText(awkward, awkward);
        Preferences::SetText("Digits", "12");
        Preferences::SetInt("Level", -7);
        Preferences::SetInt("Gone", 1);
        run.RunFrames();
        EXPECT_TRUE(std::filesystem::exists(data / "preferences.txt"));
        Preferences::Delete("Gone");
    }
    {
        RunIn run(data.Path());
        EXPECT_EQ(Preferences::GetText(awkward), awkward);
        EXPECT_EQ(Preferences::GetInt("Level"), -7);
        EXPECT_EQ(Preferences::GetInt("Digits", 5), 5);
        EXPECT_EQ(Preferences::GetText("Level", "none"), "none");
        EXPECT_FALSE(Preferences::Has("Gone"));
        Preferences::DeleteAll();
    }
    RunIn run(data.Path());
    EXPECT_FALSE(Preferences::Has("Level"));
}

TEST(Preferences, AreOnDiskWhileAPauseLasts) {
    const TemporaryFolder data;
    RunIn run(data.Path());
    Lifecycle::OnPause().Subscribe([] { Preferences::SetInt("Level", 3); });

    Lifecycle::SetPaused(true);
    run.RunFrames();

    EXPECT_TRUE(std::filesystem::exists(data / "preferences.txt"));
}

TEST(Preferences, ADamagedFileKeepsWhatCanBeRead) {
    const TemporaryFolder data;
    std::ofstream(data / "preferences.txt") << "\"Music\" 1\n\"Level\" 99999999999999\n\"Name\" \"cut";
    RunIn run(data.Path());
    EXPECT_EQ(Preferences::GetInt("Music"), 1);
    EXPECT_FALSE(Preferences::Has("Level"));
    run.ExpectWarning("damaged");
}

TEST(Preferences, AFileThatCannotBeReadIsNotWrittenOver) {
    const TemporaryFolder data;
    const std::filesystem::path file = data / "preferences.txt", kept = data / "kept";
    // Every read of the first fails. The second leads to itself, so that the system cannot even tell what is there.
    for (const std::filesystem::path& broken : {std::filesystem::path("/proc/self/mem"), file}) {
        std::ofstream(kept) << "\"Music\" 1\n\"Level\" 2\n";
        std::filesystem::remove(file);
        std::filesystem::create_symlink(broken, file);
        RunIn run(data.Path());
        Preferences::SetInt("Level", 3);
        run.RunFrames(3);
        EXPECT_EQ(run.CountLogged("could not be read"), 1) << broken;
        run.ExpectError("could not be read");

        std::filesystem::rename(kept, file);
        run.RunFrames();
        EXPECT_EQ(Preferences::GetInt("Music"), 1) << broken;
        EXPECT_EQ(Preferences::GetInt("Level"), 3) << broken;
    }
}

TEST(Preferences, AFailedSaveIsToldOnceAndMadeUpFor) {
    const TemporaryFolder data;
    RunIn run(data / "game");
    Preferences::SetInt("Level", 2);
    std::filesystem::remove_all(data / "game");
    std::ofstream(data / "game") << "in the way";
    run.RunFrames(3);
    EXPECT_EQ(run.CountLogged("could not be written"), 1);
    run.ExpectError("could not be written");

    std::filesystem::remove(data / "game");
    std::filesystem::create_directory(data / "game");
    run.RunFrames();
    EXPECT_TRUE(std::filesystem::exists(data / "game/preferences.txt"));
}

}  // namespace
}  // namespace Orvane
