#include <filesystem>

#include "engine/device/TemporaryFolder.h"
#include "standins/sinks/EventFile.h"
#include "tests/support/EventLines.h"
#include "tests/support/TestWorld.h"

namespace Veskar::StandIns {
namespace {

namespace fs = std::filesystem;

struct EventFileTest : testing::Test {
    TestWorld world;
    TemporaryFolder folder;
    std::string path = folder / "analytics/events.jsonl";
};

TEST_F(EventFileTest, RotatesAtFiveMegabytesOverManyLaunchesAndKeepsOneOlderFile) {
    const std::string filler(100'000, 'x');  // with the rest of its line, 49 fit
    for (int number = 0; number < 110; ++number) {
        EventFile(path).Append("big", JsonValue::Object({{"number", number}, {"filler", filler}}));
    }

    int next = 49;
    for (const std::string& file : {path + ".1", path}) {
        EXPECT_LE(fs::file_size(file), 5'000'000u);
        for (const JsonValue& line : EventLines(file)) EXPECT_EQ(line["number"].AsInteger(), next++);
    }
    EXPECT_EQ(next, 110);
    EXPECT_EQ(std::ranges::distance(fs::directory_iterator(folder / "analytics")), 2);
}

TEST_F(EventFileTest, AFailedWriteIsLoggedOnceAndLaterOnesAreTriedAllTheSame) {
    fs::create_directories(folder / "analytics");
    fs::create_symlink("/dev/full", path);
    EventFile file(path);
    for (int lost = 0; lost < 3; ++lost) file.Append("lost", {});
    fs::remove(path);
    file.Append("two\nlines", {});

    world.ExpectWarning("No space left on device");
    EXPECT_EQ(world.CountLogged("Events cannot be written"), 1);
    ASSERT_EQ(EventLines(path).size(), 1u);
    EXPECT_EQ(EventLines(path)[0]["event"].Text(), "two\nlines");
}

TEST_F(EventFileTest, AFolderThatCannotBeMadeNeverReachesTheSender) {
    std::ofstream(folder / "analytics") << "a file";
    EventFile(path).Append("lost", {});
    world.ExpectWarning("Events cannot be written");
}

TEST_F(EventFileTest, ALineThatWasCutShortDoesNotSpoilTheNext) {
    path = folder / "cut.jsonl";
    std::ofstream(path) << R"({"time": "20)";
    EventFile(path).Append("whole", {});

    std::ifstream file(path);
    std::string line;
    std::getline(std::getline(file, line), line);
    EXPECT_EQ(JsonValue::Parse(line)["event"].Text(), "whole");
}

}  // namespace
}  // namespace Veskar::StandIns
