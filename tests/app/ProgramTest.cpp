#include <filesystem>
#include <fstream>
#include <set>

#include "app/Program.h"
#include "app/Run.h"
#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/world/RunReport.h"
#include "framework/flow/mono/AppMono.h"
#include "services/files/EncryptedFileSystem.h"
#include "services/http/HttpReport.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar::App {
namespace {

/// Tells the report what it found, and ends the run at the escape key.
class Witness : public Component {
public:
    void OnStart() override {
        RunReport::Set("chance", Random::NewId());
        RunReport::Set("surroundings", Format("{0} {1} {2} {3}", Clock::LocalNow().ToString("yyyy-MM-dd HH:mm"),
                                              Device::PreferredLocales().front().Language, Screen::Width(),
                                              Device::UptimeSeconds().value_or(-1)));
        Log::Warning("A warning for the report.");
    }
    void OnFrame() override {
        if (Input::KeyWentDown(Key::Escape)) Lifecycle::Quit(7);
    }
    void OnQuit() override { RunReport::Set("saidGoodbye", true); }
};

class ProgramTest : public testing::Test {
protected:
    ~ProgramTest() override { DropGlobals(); }

    /// "@" stands for the test's folder.
    int Play(const std::string& line, const std::string& script = {}) {
        std::ofstream(Folder / "input") << script;
        Scenes::Define("Yard", [](SceneObject& holder) { holder.AddChild("Witness").AddComponent<Witness>(); });
        std::vector<std::string> words = Split("--scene Yard --input @/input --report @/out/report " + line, ' ');
        for (std::string& word : words) word = Replace(word, "@", Folder.Path());
        return RunProgram(words);
    }

    JsonValue Report() const { return JsonValue::Parse(ContentOf(Folder / "out/report")); }

    std::set<std::string> Pictures() const {
        std::set<std::string> names;
        for (const auto& file : std::filesystem::directory_iterator(Folder / "pictures"))
            names.insert(file.path().filename());
        return names;
    }

    TemporaryFolder Folder;
};

TEST_F(ProgramTest, ReportsARunWhoseClockWentOnThroughAPause) {
    EXPECT_EQ(Play("--headless --seconds 4 --size 90x160 --set frame=0.1 --set date=2030-01-31T23:00 "
                   "--set timezone=120 --set language=ja --set uptime=none",
                   "1 pause on\n2 pause off\n3 pause on"),
              0);

    const JsonValue report = Report();
    EXPECT_EQ(report["unscaledSeconds"].AsDouble(), 4);
    EXPECT_EQ(report["frames"].AsInteger(), 20);
    EXPECT_GE(report["steps"].AsInteger(), 100);
    EXPECT_GT(report["frameMs"]["mean"].AsDouble(), report["stepMs"]["mean"].AsDouble());
    EXPECT_GT(report["stepMs"]["p99"].AsDouble(), 0);
    EXPECT_GT(report["peakMemoryMb"].AsDouble(), 1);
    EXPECT_EQ(report["sceneObjects"].AsInteger(), 1);
    EXPECT_EQ(report["warnings"].AsInteger(), 1);
    EXPECT_EQ(report["errors"].AsInteger(), 0);
    EXPECT_EQ(report["surroundings"].Text(), "2030-02-01 01:00 ja 90 -1");
    EXPECT_EQ(report["saidGoodbye"].AsBool(), true);
}

TEST_F(ProgramTest, TheGameEndsTheRunWithItsOwnCode) {
    EXPECT_EQ(Play("--headless --seconds 10", "2 key down 27"), 7);
    EXPECT_EQ(Report()["frames"].AsInteger(), 121);
}

TEST_F(ProgramTest, ARunThatMetABrokenFileDoesNotEndWithZero) {
    Assets::AddFile("Scenes/Shed.json", R"({"Objects": [{"Template": "Shelf"}]})");
    Assets::AddFile("Shelf.json", R"({"Name": "Shelf" "Active": true})");
    EXPECT_EQ(Play("--headless --seconds 1 --scene Shed"), ExitFailed);
}

TEST_F(ProgramTest, TheSeedDecidesChance) {
    const auto chanceWith = [&](const std::string& seed) {
        Play("--headless --seconds 0.1 --seed " + seed);
        return Report()["chance"].Text();
    };
    EXPECT_EQ(chanceWith("5"), chanceWith("5"));
    EXPECT_NE(chanceWith("5"), chanceWith("6"));
}

TEST_F(ProgramTest, ASecondGameOnOneDataFolderSaysSoAndEnds) {
    const std::string start = "--headless --seconds 0.1 --data @";
    {
        const FolderLock firstGame(Folder.Path());
        testing::internal::CaptureStderr();
        EXPECT_EQ(Play(start), ExitFailed);
        EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("Another game is running"));
    }
    EXPECT_EQ(Play(start), 0);
    EXPECT_EQ(Play(start), 0);
}

TEST_F(ProgramTest, TheFirstStartMakesAPassPhraseUnlessOneIsSet) {
    using Core::FileManagement::PassPhrase;
    const std::string start = "--headless --seconds 0.1 --scene StartupScene --data @/";
    const auto clockRecordIn = [&](const std::string& folder, const std::string& phrase) {
        Global<Core::FileManagement::EncryptionSettings>().RandomKey = phrase;
        Core::FileManagement::EncryptedFileSystem files(Folder / (folder + "/saves"));
        std::string record = files.LoadFile("Datastores/Veskar.Core.TimeService.TimeDataStore.ds");
        DropGlobals();
        return record;
    };

    ASSERT_EQ(Play(start + "own"), 0);
    EXPECT_EQ(std::filesystem::file_size(Folder / "own/saves/PassPhrase.key"), PassPhrase::Length);
    EXPECT_THAT(clockRecordIn("own", ""), testing::HasSubstr("TimeAtLastSync"));

    const std::string phrase = "correct horse battery staple, and so on!!";
    std::ofstream(Folder / "phrase") << phrase << "\r\n";
    ASSERT_EQ(Play(start + "set --set passphrase=@/phrase"), 0);
    EXPECT_FALSE(std::filesystem::exists(Folder / "set/saves/PassPhrase.key"));
    EXPECT_THAT(clockRecordIn("set", phrase), testing::HasSubstr("TimeAtLastSync"));

    // Under a mistyped phrase every save would read as empty, and be overwritten.
    std::ofstream(Folder / "phrase") << phrase.substr(1);
    EXPECT_EQ(Play(start + "set --set passphrase=@/phrase"), ExitRefused);
    EXPECT_EQ(Play(start + "set --set passphrase=@/none"), ExitRefused);
}

TEST_F(ProgramTest, TheServerAndTheGameCodeAreSettings) {
    namespace Http = Core::CommunicationServices::Http;
    std::string asked;
    Http::HttpReport::OnLoggedRequest().Subscribe(
        [&](const Http::HttpRequest& request, const std::shared_ptr<Http::IHttpResponse>&) {
            asked = request.ToString();
        });
    Play("--headless --seconds 2 --scene StartupScene --set domain=example.org --set gamecode=mine");
    EXPECT_THAT(asked, testing::HasSubstr("POST https://api.example.org/players/login"));
    EXPECT_THAT(asked, testing::HasSubstr(R"("game-code":"mine")"));
}

TEST_F(ProgramTest, WithoutADisplayItSaysSoAndLeavesPictures) {
    for (const char* variable : {"DISPLAY", "WAYLAND_DISPLAY", "SDL_VIDEODRIVER"}) unsetenv(variable);
    testing::internal::CaptureStderr();
    EXPECT_EQ(Play("--size 36x64 --pictures @/pictures --every 10"), 0);
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("no display"));
    EXPECT_THAT(Pictures(), testing::ElementsAre("0010.00s.png", "0020.00s.png", "0030.00s.png"));
}

TEST_F(ProgramTest, AShortRunLeavesAPictureToo) {
    EXPECT_EQ(Play("--headless --seconds 2 --size 36x64 --pictures @/pictures"), 0);
    EXPECT_THAT(Pictures(), testing::ElementsAre("0002.00s.png"));
}

TEST_F(ProgramTest, FailsWhenItCannotDoWhatWasAsked) {
    EXPECT_EQ(Play("--headless --seconds 1 --scene Nowhere"), ExitRefused);
    EXPECT_EQ(Play("--headless --seconds 1 --set arena=Data/Enemy/Runner"), ExitRefused);
    EXPECT_EQ(Play("--headless --seconds 1", "1 jump"), ExitRefused);
    EXPECT_EQ(Play("--headless --seconds 1 --pictures @/input/below"), ExitFailed);
    EXPECT_EQ(Play("--headless --seconds 1 --data @/input"), ExitFailed);
    EXPECT_EQ(Play("--headless --seconds 1 --report /dev/full"), ExitFailed);
}

TEST_F(ProgramTest, AWrongSceneOrArenaIsAnsweredWithTheChoices) {
    testing::internal::CaptureStderr();
    Play("--headless --scene Range");
    Play("--headless --set arena=Marsh");
    EXPECT_THAT(testing::internal::GetCapturedStderr(),
                testing::AllOf(testing::HasSubstr(", WeaponRange"), testing::HasSubstr("Data/Arena/Marsh, "),
                               testing::Not(testing::HasSubstr("Toasts"))));
}

TEST_F(ProgramTest, OneScriptSwitchesTheMusicOffAtEverySize) {
    const std::string script = R"(
        tap Accept
        wait FSGame 20
        check
        tap PauseArena
        wait FSPausePopup
        expect Card/Title PAUSED
        tap Settings
        expect Music on
        tap Music
        expect Music off
        check
        picture paused
        dump
        tap Close
        tap ResumePause
        wait FSGame
        quit)";
    for (const std::string size : {"720x1280", "1080x2340", "1280x720"}) {
        std::filesystem::remove_all(Folder / "pictures");
        testing::internal::CaptureStdout();
        EXPECT_EQ(Play("--headless --scene StartupScene --set arena=Data/Arena/SeaFloor --pictures @/pictures --every "
                       "99 --size " +
                           size,
                       script),
                  0);
        EXPECT_THAT(testing::internal::GetCapturedStdout(), testing::HasSubstr("flow stack: FSGame > FSPausePopup"));
        EXPECT_THAT(Pictures(), testing::ElementsAre("paused.png"));
        EXPECT_EQ(Report()["scene"].Text(), "GameScene");
        EXPECT_EQ(Report()["screen"].Text(), "FSGame");
    }
}

TEST_F(ProgramTest, AScriptThatIsNotMetFailsTheRun) {
    testing::internal::CaptureStderr();
    EXPECT_EQ(Play("--headless --scene StartupScene", "tap Accept\ntap PauseArena\ntap Shop"), ExitFailed);
    EXPECT_THAT(testing::internal::GetCapturedStderr(),
                testing::AllOf(testing::HasSubstr("line 3: tap Shop"), testing::HasSubstr("\"PAUSED\"")));
    EXPECT_EQ(Report()["screen"].Text(), "FSPausePopup");

    EXPECT_EQ(Play("--headless --seconds 1", "wait 2"), ExitFailed);
    EXPECT_EQ(Play("--headless --seconds 3", "wait 2"), 0);
}

TEST_F(ProgramTest, AnApplicationThatCannotBeCreatedEndsTheRunBeforeItsSceneWakes) {
    struct BrokenApp : Framework::Flow::Mono::AppMono {
        void Create() override { throw Error("The disk is on fire."); }
    };
    struct Dependant : Component {
        void OnWake() override { ADD_FAILURE() << "It woke without its services."; }
    };
    Scenes::Define("Ruin", [](SceneObject& holder) {
        holder.AddChild("Dependant").AddComponent<Dependant>();
        holder.AddChild("Application").AddComponent<BrokenApp>();
    });
    Log::SetPrinting(true);
    testing::internal::CaptureStderr();
    EXPECT_EQ(Play("--headless --seconds 5 --scene Ruin"), ExitFailed);
    EXPECT_THAT(testing::internal::GetCapturedStderr(), testing::HasSubstr("The disk is on fire."));
    EXPECT_EQ(Report()["frames"].AsInteger(), 0);
}

TEST(Timings, OneInAHundredMayBeSlowerThanThePercentile) {
    Timings timings;
    for (int milliseconds = 200; milliseconds >= 1; --milliseconds) timings.Add(static_cast<float>(milliseconds));
    EXPECT_EQ(timings.Summary(), JsonValue::Object({{"mean", 100.5}, {"p99", 198.0}}));
}

}  // namespace
}  // namespace Veskar::App
