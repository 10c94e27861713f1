/*
 * Sends JSON texts to the running game through the test server's socket and checks the effects on
 * the log, the account, the hero's health and the joystick input. Most tests go through Runs,
 * which builds a text with a Name and a Config and hands it to Send; Send subscribes to the
 * service's result event, lets frames pass and returns what was reported. The fixture brings the
 * game to the menu first, while the tests on the start and on the early page launch their own
 * game, because there the commands are not yet running. The last tests work the connection and a
 * command from the debug page instead of the socket.
 */
#include "engine/assets/Require.h"
#include "engine/ui/Picture.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/views/FIButton.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/combat/hero/PlayerData.h"
#include "game/economy/account/ArenaAccountProgression.h"
#include "gmsdk/container/GameManagerService.h"
#include "player/joystick/InputVariable.h"
#include "qa/commands/DeferredCommandService.h"
#include "qa/commands/WebsocketCommandService.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using RemoteCommandService::WebsocketCommandService;
using testing::ElementsAre;
using testing::HasSubstr;
using Locator = Core::Services::ServiceManager;

WebsocketCommandService& Commands() {
    return *Locator::Get<WebsocketCommandService>();
}

float HeroHealth() {
    return Assets::Require<PlayerData>(PlayerData::DefaultPath).MaxHealth.GetValue();
}

/// Sends a text through the server, and gives what the service reports in the next frame.
std::string Send(Launch& game, const std::string& text) {
    // Stays "nothing" if no result is raised, which sets a text that was dropped apart from a
    // command that ran and failed.
    std::string report = "nothing";
    const Referable listening;
    // The handler writes to a local of this call, so the subscription must not outlive the call;
    // it is tied to the local Referable for that reason.
    Commands().OnCommandExecutedResult.Subscribe(
        &listening, [&](const std::string& name, bool isDone) { report = name + (isDone ? " done" : " failed"); });
    game.Server->SendRemoteCommand(text);
    game.RunFrames();
    return report;
}

// The config is pasted in as raw JSON and the name is not escaped, so callers pass an object or
// null as text. Runs(game, "Benchmark", "{}") sends {"Name": "Benchmark", "Config": {}} and is
// true only for the report "Benchmark done"; a failure and no report at all both give false.
bool Runs(Launch& game, const std::string& name, const std::string& config) {
    return Send(game, R"({"Name": ")" + name + R"(", "Config": )" + config + "}") == name + " done";
}

struct RemoteCommands : testing::Test {
    RemoteCommands() { game.GoToMenu(); }

    // Must stay above the game, which is built from it: members are constructed in this order and
    // destroyed in reverse.
    const Phone phone;
    DebugMenuWorld game{phone};
};

TEST_F(RemoteCommands, DebugLogWritesAtTheLevelThatItIsGiven) {
    game.ExpectWarning("hello");
    game.ExpectError("hello");
    // The level names are matched with their case: "Warn" gives a warning, but "warn" falls back
    // to the plain level, as "Info" does.
    const std::pair<std::string, LogLevel> cases[] = {
        {"Warn", LogLevel::Warning}, {"Error", LogLevel::Error}, {"Info", LogLevel::Log}, {"warn", LogLevel::Log}};
    for (const auto& [type, level] : cases) {
        // The type makes each message unique, so the search below cannot stop at the entry of an
        // earlier case; "hello Warn" and "hello warn" differ too.
        const std::string message = "hello " + type;
        EXPECT_TRUE(Runs(game, "DebugLog", R"({"type": ")" + type + R"(", "Message": ")" + message + "\"}"));
        const auto entry = std::ranges::find(game.Entries(), message, &LogEntry::Message);
        ASSERT_NE(entry, game.Entries().end());
        EXPECT_EQ(entry->Level, level) << type;
    }
}

TEST_F(RemoteCommands, BenchmarkUnlocksAnArenaAndSetsTheHealth) {
    // An empty config falls back to the defaults: the first arena, which reads back as 0, and a
    // health of 999'999.
    EXPECT_TRUE(Runs(game, "Benchmark", "{}"));
    EXPECT_EQ(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), 0);
    EXPECT_EQ(HeroHealth(), 999'999);

    // The command counts arenas from one and the account from zero, so 3 reads back as 2. The
    // unknown field is ignored here, whereas an unknown field beside Name and Config gets the
    // whole text rejected.
    EXPECT_TRUE(Runs(game, "Benchmark", R"({"Arena": 3, "Health": 77, "Other": 1})"));
    EXPECT_EQ(game.Account().ArenaAccountProgression.GetMaxUnlockedArena(), 2);
    EXPECT_EQ(HeroHealth(), 77);
}

TEST_F(RemoteCommands, TapPressesAButtonOfTheGame) {
    game.Run(2);
    // A tap on a name that no button has still counts as done. Only the log tells the difference:
    // the attempt is written, the line on the button's state is not.
    EXPECT_TRUE(Runs(game, "Tap", R"({"ButtonName": "Nowhere"})"));
    EXPECT_EQ(game.CountLogged("Trying to tap Nowhere"), 1);
    EXPECT_EQ(game.CountLogged("Is button active and enabled"), 0);

    EXPECT_TRUE(Runs(game, "Tap", R"({"ButtonName": "Play"})"));
    EXPECT_EQ(game.CountLogged("Is button active and enabled: True"), 1);
    EXPECT_TRUE(game.Reaches("FSGame", 30));
}

TEST_F(RemoteCommands, TapTakesTheLastOfItsNameAlsoWhenThatIsSwitchedOff) {
    // The order matters: the enabled twin is placed first and the disabled one last, so the single
    // "False" in the log can only come from the last. The command is reported as done even though
    // the button is off.
    for (const bool isEnabled : {true, false}) {
        SceneObject& twin =
            game.Place(R"({"Name": "Twin", "Components": [{"$type": "Button"}, {"$type": "FIButton"}]})");
        twin.GetComponent<Framework::Flow::FIButton>()->SetEnabled(isEnabled);
    }
    EXPECT_TRUE(Runs(game, "Tap", R"({"ButtonName": "Twin"})"));
    EXPECT_EQ(game.CountLogged("Is button active and enabled: False"), 1);
}

TEST_F(RemoteCommands, GetSettingsLogsTheSwitches) {
    // Switching the music off makes it differ from the sound effects, so swapped values would
    // show. The vibration values are left open in the pattern. A null config is accepted by this
    // command, though DebugLog fails on one.
    AppService<SettingsService>()->ToggleMusic(false);
    EXPECT_TRUE(Runs(game, "GetSettings", "null"));
    EXPECT_THAT(game.LogText(),
                testing::ContainsRegex("Vibration enabled: (True|False)\nVibration supported on device: "
                                       "(True|False)\nMusic enabled: False\nSFX enabled: True\n"));
}

TEST_F(RemoteCommands, ArenaMoveWritesTheInputTwice) {
    auto& input = Assets::Require<Core::Template::Joystick::InputVariable>("Variables/InputVariable");
    std::vector<Vector3> written;
    const Referable watching;
    // The event passes no value, so each change is read back from the variable at once; otherwise
    // the first of the two writes would be lost under the second.
    input.OnChanged().Subscribe(&watching, [&] { written.push_back(input.Value()); });

    // Directions are read without regard to case, diagonals are not normalised (NE is 10, 10), and
    // a missing direction acts as "up".
    const std::pair<const char*, Vector3> cases[] = {{R"({"Direction": "NE"})", {10, 10, 0}},
                                                     {R"({"Direction": "sw"})", {-10, -10, 0}},
                                                     {R"({"Direction": "up"})", {0, 10, 0}},
                                                     {"{}", {0, 10, 0}}};
    for (const auto& [config, vector] : cases) {
        EXPECT_TRUE(Runs(game, "ArenaMove", config));
        // Taking the list out with exchange leaves it empty for the next case. Each command writes
        // (100, 0, 0) before its direction, so "sw" gives (100, 0, 0) and then (-10, -10, 0).
        EXPECT_THAT(std::exchange(written, {}), ElementsAre(Vector3{100, 0, 0}, vector)) << config;
    }
}

TEST_F(RemoteCommands, MalformedAndUnknownOnesOnlyLogTheirLine) {
    const std::string misfit = "[WebsocketCommandService] Command failed to deserialize: ";
    const std::string failed = "[WebsocketCommandHandler] Error executing command: ";
    // Report separates the two stages of failure: texts that cannot be read as a command give
    // "nothing", while those that reach the handler give "failed". Blank text and null are dropped
    // without a log line. Field names ignore case, as the last row shows, but command names do
    // not, as "debuglog" shows. The last row also proves that the service still works after all
    // the bad input.
    const struct {
        std::string Text, Report, Line;
    } cases[] = {
        {"  ", "nothing", ""},
        {"null", "nothing", ""},
        {"{oops", "nothing", "[WebsocketCommandService] Deserialization failed due to "},
        {"[1]", "nothing", misfit},
        {R"({"Name": "DebugLog"})", "nothing", misfit},
        {R"({"Name": null, "Config": {}})", "nothing", misfit},
        {R"({"Name": "DebugLog", "Config": [1]})", "nothing", misfit},
        {R"({"Name": "DebugLog", "Config": {}, "More": 1})", "nothing", misfit},
        {R"({"Name": "debuglog", "Config": {}})", "debuglog failed",
         "[WebsocketCommandHandler] No command registered to Name: debuglog"},
        {R"({"Name": "DebugLog", "Config": null})", "DebugLog failed", failed + "DebugLog"},
        {R"({"Name": "Benchmark", "Config": {"Arena": "far"}})", "Benchmark failed", failed + "Benchmark"},
        {R"({"Name": "ArenaMove", "Config": {"Direction": null}})", "ArenaMove failed", failed + "ArenaMove"},
        {R"({"name": "DebugLog", "config": {"Message": "still here"}})", "DebugLog done", "still here"},
    };
    game.AllowAnyLog();  // every entry is counted below
    game.Run(2);
    for (const auto& row : cases) {
        SCOPED_TRACE(row.Text);
        // The count before sending is also the index of the first entry that this row adds.
        const size_t before = game.Entries().size();
        EXPECT_EQ(Send(game, row.Text), row.Report);
        // The failure behind the handler's line is a second entry.
        const size_t lines = row.Line.empty() ? 0 : row.Report.ends_with("failed") ? 2 : 1;
        // This has to stop the test, since the next line reads the entry at that index, which
        // would not exist if nothing was logged.
        ASSERT_EQ(game.Entries().size() - before, lines) << game.LogText();
        if (lines > 0) EXPECT_THAT(game.Entries()[before].Message, HasSubstr(row.Line));
    }
}

TEST_F(RemoteCommands, ANewPlayerGetsANewConnection) {
    const std::string before = game.Server->SocketHost().Sockets().back()->Opening.Query;
    auto& sdk = *Locator::Get<GameManager::GameManagerService>();
    sdk.Reset();
    game.Await(sdk.Connect(false));
    game.RunFrames(4);

    EXPECT_NE(game.Server->SocketHost().Sockets().back()->Opening.Query, before);
    EXPECT_TRUE(Runs(game, "DebugLog", R"({"Message": "once"})"));
    // A count of one shows that the command is not run a second time through the earlier
    // connection.
    EXPECT_EQ(game.CountLogged("once"), 1);
}

TEST(RemoteCommandsAtTheStart, AnOrdinaryOneOpensTheSocketButRunsNothing) {
    const Phone phone;
    // The phone outlives both launches, so the second one finds the session that the first has
    // stored.
    for (const char* start : {"the first login", "a stored session"}) {
        SCOPED_TRACE(start);
        Launch game(phone);
        ASSERT_TRUE(game.Reaches("FSFtueTransition"));
        EXPECT_FALSE(AppService<Veskar::Game::DeferredCommandService>());
        EXPECT_GT(Commands().GetRegisteredCommands().size(), 1u);  // the first is the service's own

        EXPECT_EQ(Send(game, R"({"Name": "Benchmark", "Config": {}})"), "nothing");
        // Checks the effect as well as the report: the command must not have run unreported.
        EXPECT_NE(HeroHealth(), 999'999);
        EXPECT_FALSE(game.Await(Commands().Init()));

        // The socket was there all along.
        Commands().Enable();
        EXPECT_TRUE(Runs(game, "Benchmark", "{}"));
    }
}

TEST(RemoteCommandsAtTheStart, TheOverlappingConnectsGoTheSameWayEveryTime) {
    const auto story = [] {
        const Phone phone;
        Launch game(phone, {.HasDebugMenu = true});
        std::vector<std::tuple<size_t, size_t, bool>> frames;
        // Always returns false, so the run lasts its full 15 and a sample is taken at each check;
        // this is why the result is expected to be false.
        const auto note = [&] {
            frames.emplace_back(game.Server->RequestCount(), game.Server->SocketHost().RequestCount(),
                                Commands().IsInitialised());
            return false;
        };
        game.RunFrames();
        EXPECT_FALSE(game.PlaysUntil(note, 15));
        EXPECT_TRUE(Runs(game, "DebugLog", "{}"));
        EXPECT_TRUE(Commands().IsInitialised());
        // The pair holds copies, which remain valid after the game and the phone of this run are
        // gone.
        return std::pair(frames, game.TimeOf);
    };
    // Three more runs must match the first sample for sample, so a change in the order of requests
    // or in the moment of initialisation fails here.
    const auto first = story();
    for (int again = 0; again < 3; ++again) EXPECT_EQ(story(), first);
}

TEST(RemoteCommandsPage, ListsWhatIsNotRegisteredYet) {
    const Phone phone;
    DebugMenuWorld game(phone);
    game.Open("Remote Commands");
    EXPECT_THAT(game.PageText(), HasSubstr("Disconnected\n"));
    // Opened before the menu is reached, the page still has a command listed under this heading.
    // Once the game is in the menu, the heading ends the page with nothing below it.
    EXPECT_THAT(game.PageText(), HasSubstr("TestDebugCommand\nRun\nNot registered\nArenaInputCommand\n"));
    game.ExpectTidyPage("remote-commands-early");
}

TEST_F(RemoteCommands, ThePageRunsACommandAndWorksTheConnection) {
    const Colour green = Colour::FromRgb(0x00FF00);
    const Colour red = Colour::FromRgb(0xFF0000);
    // Gives the colour that the pressed button takes on, green for success and red for refusal,
    // together with the connection status a few frames later.
    const auto pressing = [&](const std::string& button) {
        game.Press(button);
        game.RunFrames(3);
        return std::pair(game.Find<Picture>(button).GetColour(), game.TextOf("Status/Value"));
    };
    game.Open("Remote Commands");
    EXPECT_THAT(game.PageText(), testing::EndsWith("Not registered\n"));
    EXPECT_EQ(game.TextOf("Status/Value"), "Connected");

    EXPECT_THAT(pressing("Connection/Stop"), testing::Pair(green, "Disconnected"));
    EXPECT_EQ(Send(game, R"({"Name": "DebugLog", "Config": {}})"), "nothing");
    // Stopping what is already stopped is refused, and the status stays as it was.
    EXPECT_THAT(pressing("Connection/Stop"), testing::Pair(red, "Disconnected"));
    EXPECT_THAT(pressing("Connection/Init"), testing::Pair(green, "Connected"));
    EXPECT_TRUE(Runs(game, "DebugLog", "{}"));
    game.ExpectTidyPage("remote-commands");

    // While the service is disabled, Init is refused and the connection stays down.
    Commands().Disable();
    game.RunFrames();
    EXPECT_THAT(pressing("Connection/Init"), testing::Pair(red, "Disconnected"));
    // The page runs its commands without the socket, which is down at this point. The second
    // button of the list is Benchmark's, as the default health of 999'999 shows.
    game.Press(*game.Find<Rectangle>("Registered").GetObject().GetComponentsInChildren<Button>().at(1));
    EXPECT_EQ(HeroHealth(), 999'999);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
