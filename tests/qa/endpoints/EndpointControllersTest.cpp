
/*
 * Drives the server endpoints page through its own controls and judges each run by the page's
 * texts, the log and the requests the test server counted. The fixture opens the page from the
 * menu, Start fills in the fields and presses the run button, and IsIdle reads the two run buttons
 * to tell whether a run is under way. Tests that need a finished run wait through Ends; the others
 * advance a few frames and inspect the page at that point.
 */
#include "engine/device/Device.h"
#include "framework/locator/ServiceManager.h"
#include "gmsdk/container/GameManagerService.h"
#include "tests/support/Soak.h"
#include "tests/support/shell/DebugMenuWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using Locator = Core::Services::ServiceManager;
using GameManager::GameManagerService;

constexpr const char* k_bannedWords = "/moderation/banned-words";

struct LoadTester : testing::Test {
    LoadTester() {
        game.GoToMenu();
        game.Open("Server Endpoints");
    }

    void Start(const std::string& exercise, const std::string& total, const std::string& pause,
               const std::string& slots) {
        game.Choose("Exercise", exercise);
        game.Type("Total", total);
        game.Type("Pause", pause);
        game.Type("Slots", slots);
        game.Press("Run/Start");
    }
    bool IsIdle() {
        return game.Find<Button>("Run/Start").IsInteractable() && !game.Find<Button>("Run/Stop").IsInteractable();
    }
    // The result must be asserted, because a run that is still going when the limit of 120 is
    // reached only shows up as false.
    [[nodiscard]] bool Ends() {
        return game.RunUntil([&] { return IsIdle(); }, 120);
    }
    int Fetches() const { return game.Server->RequestCount("GET", k_bannedWords); }

    // Declared before game, which is constructed from it; both exist before the constructor body
    // starts using the page.
    const Phone phone;
    DebugMenuWorld game{phone};
};

TEST_F(LoadTester, SendsAllItsRequestsAndNoMoreAtOnceThanItHasSlots) {
    const int total = SoakSize(60, 1000);
    // Declared before watching, so the counters that the callback holds by reference outlive it.
    int underWay = 0;
    int most = 0;
    const Referable watching;
    Log::OnWritten().Subscribe(&watching, [&](const LogEntry& entry) {
        // The peak is taken right after the increment: eight starts, one completion and another
        // start go 8, 7, 8 and leave the peak at 8.
        if (entry.Message.find("exerciseBWF: Started") != std::string::npos) most = std::max(most, ++underWay);
        if (entry.Message.find("exerciseBWF: Completed") != std::string::npos) --underWay;
    });

    Start("BWF Get", std::to_string(total), "0", "8");
    ASSERT_TRUE(Ends());
    EXPECT_EQ(game.TextOf("Counters"), Format("{0} requests sent - {0} responses received", total));
    EXPECT_EQ(Fetches(), total);
    EXPECT_EQ(game.CountLogged("status code = 200"), total);
    // Equality checks both sides: fewer than 8 would mean idle slots, more would mean the limit
    // was not kept.
    EXPECT_EQ(most, 8);
    game.ExpectTidyPage("server-endpoints");
}

TEST_F(LoadTester, OverlappingLoginsLeaveAPlayerWhoIsOnlineAndListens) {
    EXPECT_THAT(game.PageText(), testing::HasSubstr("\"Login\" wipes the player's data"));
    game.AllowAnyLog();  // each reset pulls the session from under the others
    const int total = SoakSize(12, 200);
    // The runs share one page, and each must report its own total: with 12 requests the second run
    // reads 12, not 24.
    for (const char* pause : {"0", "20", "50"}) {
        Start("Login", std::to_string(total), pause, "4");
        ASSERT_TRUE(Ends());
        EXPECT_EQ(game.TextOf("Counters"), Format("{0} requests sent - {0} responses received", total));
    }
    EXPECT_EQ(game.Find<TextInput>("Failure").Text(), "");

    game.Run(6);
    const GameManagerService& sdk = *Locator::Get<GameManagerService>();
    EXPECT_TRUE(sdk.AuthenticatedAndOnline());
    // The resets leave several player ids on the server, and the client has to end up as the
    // newest of them.
    EXPECT_EQ(sdk.Id(), game.Server->PlayerIds().back());
    game.Server->SendRemoteCommand(R"({"Name": "DebugLog", "Config": {"Message": "still listening"}})");
    game.RunFrames();
    // Exactly one entry is wanted: none would mean a lost listener, two a listener left over from
    // an overlapped login.
    EXPECT_EQ(game.CountLogged("still listening"), 1);
}

TEST_F(LoadTester, StartsNothingThatCouldNotEnd) {
    // Each row is total, pause, slots: no slots, negative slots, negative pause, empty total, zero
    // total.
    const std::array<const char*, 3> cases[] = {
        {"5", "0", "0"}, {"5", "0", "-1"}, {"5", "-1", "2"}, {"", "0", "2"}, {"0", "0", "2"}};
    for (const auto& [total, pause, slots] : cases) {
        Start("BWF Get", total, pause, slots);
        // Gives a run that was wrongly accepted the chance to show itself before the buttons are
        // read.
        game.RunFrames();
        EXPECT_TRUE(IsIdle()) << total << " " << pause << " " << slots;
    }
    EXPECT_EQ(Fetches(), 0);
}

TEST_F(LoadTester, MarksASlowRequestAndStopsWithoutWaitingForIt) {
    game.Server->Spoil("GET", k_bannedWords, [](const auto&) { return Answer::Silence(); });
    game.Type("Long", "200");
    // The long pause holds back the second request, so one slot is busy and the other stays empty
    // although five were asked for.
    Start("BWF Get", "5", "60000", "2");
    game.RunFrames();
    EXPECT_EQ(game.TextOf("Active"), "Active Requests -[1] [-] ");
    // The exclamation mark appears once the unanswered request has outlasted the 200 entered under
    // Long.
    EXPECT_TRUE(game.RunUntil([&] { return game.TextOf("Active") == "Active Requests -[1!] [-] "; }, 2));

    game.Press("Run/Stop");
    game.RunFrames(2);
    EXPECT_TRUE(IsIdle());
    EXPECT_EQ(game.TextOf("Counters"), "1 requests sent - 0 responses received");
}

TEST_F(LoadTester, ARequestThatThrowsEndsTheRunAndCanBeCopied) {
    struct Broken : GameManager::ConnectTestController {
        bool AllowConnect() const override { throw Error("Broken."); }
    };
    Locator::Get<GameManagerService>()->ConnectTestController = std::make_unique<Broken>();
    game.ExpectError("Broken.");

    Start("Login", "5", "0", "1");
    ASSERT_TRUE(Ends());
    // With one slot nothing else was under way, so one request sent out of five shows that the
    // exception ended the run.
    EXPECT_EQ(game.TextOf("Counters"), "1 requests sent - 0 responses received");
    game.Press("Failure/Copy");
    EXPECT_EQ(Device::ClipboardText(), "testbed request=1 :Broken.");
}

TEST_F(LoadTester, TheSimpleScreenSendsOneRequestAPress) {
    game.Choose("OneExercise", "BWF Get");
    for (int press = 0; press < 2; ++press) {
        game.Press("Request");
        game.RunFrames(2);
    }
    // Both presses log request 1, so the numbering starts afresh with each press.
    EXPECT_EQ(game.CountLogged("exerciseBWF: Completed request 1 - status code = 200"), 2);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
