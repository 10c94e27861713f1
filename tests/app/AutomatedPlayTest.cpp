
#include <fstream>

#include "app/Program.h"
#include "engine/assets/Assets.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/json/JsonValue.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar::App {
namespace {

class AutomatedPlay : public testing::Test {
protected:
    ~AutomatedPlay() override { DropGlobals(); }

    /// "@" stands for the test's folder.
    int Play(const std::string& line) {
        Log::SetPrinting(false);
        std::vector<std::string> words = Split("--headless --report @/report " + line, ' ');
        for (std::string& word : words) word = Replace(word, "@", Folder.Path());
        return RunProgram(words);
    }

    /// Its own report is "tasks".
    int PlayList(const std::string& name, const std::string& options) {
        return Play(options + " AUTOPLAY_TEST_PATH_IN_RESOURCES Autoplay/Tests/" + name +
                    " AUTOPLAY_REPORT_OUTPUT_FILEPATH @/tasks EXIT_APPLICATION_ON_AUTOPLAY_COMPLETE true");
    }

    JsonValue Read(const std::string& name = "report") const { return JsonValue::Parse(ContentOf(Folder / name)); }

    TemporaryFolder Folder;
};

TEST_F(AutomatedPlay, FightsTheFirstArenaToItsEndAndTheSameWayForTheSameSeed) {
    const auto figuresOf = [&](const std::string& seed) {
        EXPECT_EQ(Play("--seconds 400 --seed " + seed), 0);
        const JsonValue report = Read();
        EXPECT_THAT(report["outcome"].Text(), testing::AnyOf("won", "lost"));
        EXPECT_LT(report["unscaledSeconds"].AsDouble(), 300);
        EXPECT_GT(report["drops"].AsInteger(), 20);
        EXPECT_GT(report["troopers"].Elements().size(), 1u) << "the arena gives one";
        EXPECT_GT(report["skills"].Members().size(), 1u);
        EXPECT_THAT(report["screen"].Text(), testing::AnyOf("FSWinScreen", "FSLoseScreen"));
        EXPECT_EQ(report["errors"].AsInteger(), 0);
        return JsonValue::Array({report["frames"], report["kills"], report["skills"], report["troopers"]}).ToJson();
    };
    const std::string figures = figuresOf("7");
    EXPECT_NE(figuresOf("8"), figures);
    EXPECT_EQ(figuresOf("7"), figures);
}

/// A track that claims to move only looks, but moves a collider, would show here.
TEST_F(AutomatedPlay, GoesTheSameWayWhetherOrNotItIsDrawn) {
    const auto figuresOf = [&](const std::string& options) {
        EXPECT_EQ(Play("--seconds 100 --seed 2 --size 90x160" + options), 0);
        const JsonValue report = Read();
        return JsonValue::Array({report["kills"], report["level"], report["drops"]}).ToJson();
    };
    EXPECT_EQ(figuresOf(" --pictures @/pictures --every 0.4"), figuresOf(""));
}

TEST_F(AutomatedPlay, LeavesTheHeroToAScript) {
    std::ofstream(Folder / "input") << "tap Accept\nwait 1";
    Play("--seconds 20 --input @/input");
    const JsonValue standing = Read();
    Play("--seconds 20");
    EXPECT_EQ(Read()["outcome"].Text(), "running");
    EXPECT_NE(Read()["kills"].AsInteger(), standing["kills"].AsInteger()) << "the same seed, played differently";
}

TEST_F(AutomatedPlay, TheShippedTaskListsPass) {
    const struct {
        std::string List, Scene;
        testing::Matcher<std::string> Outcome;
    } cases[] = {{"FirstArena", "GameScene", "running"},
                 {"ChosenArena", "MainScene", testing::AnyOf("won", "lost")},
                 {"ShortArena", "GameScene", testing::AnyOf("won", "lost")},
                 {"Menu", "MainScene", ""}};
    EXPECT_EQ(Assets::PathsBelow("Autoplay/Tests").size(), std::size(cases));

    for (const auto& [list, scene, outcome] : cases) {
        SCOPED_TRACE(list);
        EXPECT_EQ(PlayList(list, "--seconds 1000"), 0) << ContentOf(Folder / "tasks");
        EXPECT_EQ(Read("tasks")["Name"].Text(), list);
        EXPECT_EQ(Read("tasks")["Passed"].AsBool(), true);
        EXPECT_EQ(Read()["scene"].Text(), scene);
        EXPECT_THAT(Read()["outcome"].Text(), outcome);
        EXPECT_EQ(Read()["warnings"].AsInteger(), 0);
    }
}

TEST_F(AutomatedPlay, ATaskListGivesProgressToAPlayerWhoHasASave) {
    ASSERT_EQ(PlayList("FirstArena", "--seconds 60 --data @/data"), 0);
    EXPECT_EQ(PlayList("Menu", "--seconds 100 --data @/data"), 0) << ContentOf(Folder / "tasks");
}

TEST_F(AutomatedPlay, NobodyAcceptsForATaskList) {
    Assets::AddFile("Autoplay/Tests/Idle.json",
                    R"([{"$type": "Veskar.AutoplayFramework.DelayTask, Veskar.AutoplayFramework", "Delay": 10}])");
    EXPECT_EQ(PlayList("Idle", "--seconds 20"), 0);
    EXPECT_EQ(Read()["scene"].Text(), "StartupScene");
}

TEST_F(AutomatedPlay, FailsWhenTheTaskListIsCutShort) {
    EXPECT_EQ(PlayList("ShortArena", "--seconds 5"), ExitFailed);
}

TEST_F(AutomatedPlay, FailsWhenItIsClosedBeforeItsVerdict) {
    std::ofstream(Folder / "input") << "wait 1\nquit";
    EXPECT_EQ(PlayList("ShortArena", "--input @/input"), ExitFailed);
}

TEST_F(AutomatedPlay, RecordsAnErrorOfTheStart) {
    Scenes::Define("Stumble", [](SceneObject&) { Log::Error("A bad start."); });
    Assets::AddFile("Autoplay/Tests/Brief.json",
                    R"([{"$type": "Veskar.AutoplayFramework.DelayTask, Veskar.AutoplayFramework", "Delay": 1}])");
    EXPECT_EQ(PlayList("Brief", "--seconds 5 --scene Stumble"), ExitFailed);
    EXPECT_THAT(Read("tasks")["Errors"].ToJson(), testing::HasSubstr("A bad start."));
}

TEST_F(AutomatedPlay, AScriptedRunKeepsItsOutcomeWhenTheNextOneHasBegun) {
    Assets::AddFile("Data/Arena/Brief.json",
                    R"({"$type": "ArenaData", "Template": "Data/Arena/SeaFloor", "WinTimeSeconds": 6})");
    std::ofstream(Folder / "input") << "tap Accept\nwait FSWinScreen 30\ntap Continue\nwait FSGame 20\nquit";
    EXPECT_EQ(Play("--input @/input --set arena=Data/Arena/Brief"), 0);
    EXPECT_EQ(Read()["outcome"].Text(), "won");
    EXPECT_GT(Read()["kills"].AsInteger(), 0);
}

TEST_F(AutomatedPlay, AnObjectivesAnimationsSayNothingOnTheConsole) {
    std::string lines;
    Log::OnWritten().Subscribe([&](const LogEntry& entry) { lines += entry.Message + '\n'; });
    Play("--seconds 400");
    EXPECT_THAT(lines, testing::Not(testing::ContainsRegex("(Activation|Win|Failure|Removal) [0-9]")));
}

TEST_F(AutomatedPlay, FailsAtOnceWhenTheTaskListIsMissing) {
    EXPECT_EQ(Play("--seconds 5 AUTOPLAY_TEST_PATH_IN_RESOURCES Autoplay/Tests/Missing"), ExitFailed);
}

}  // namespace
}  // namespace Veskar::App
