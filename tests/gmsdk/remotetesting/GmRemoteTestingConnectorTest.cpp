#include <chrono>
#include <functional>

#include "engine/base/Clock.h"
#include "gmsdk/remotetesting/GmRemoteTestingConnector.h"
#include "gmsdk/transport/GMCAuthenticator.h"
#include "gmsdk/transport/GMConfig.h"
#include "services/buildmanager/BuildData.h"
#include "standins/http/Faults.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::GameManager::ClientTesting {
namespace {

using testing::ElementsAre;

double RealSecondsOf(const std::function<void()>& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

struct RemoteTesting : testing::Test, SdkWorld {
    RemoteTesting() {
        connector.OnMessageReceived.Subscribe([this](const std::string& text) { heard.push_back(text); });
        connector.OnDisconnect.Subscribe([this](CloseStatusCode reason) { ends.push_back(reason); });
    }

    StandInServer& host = Server->SocketHost();
    GmRemoteTestingConnector& connector = *Sdk->RemoteTestingConnector;
    std::vector<std::string> heard;
    std::vector<CloseStatusCode> ends;
};

TEST_F(RemoteTesting, CarriesTextsBothWaysUntilItIsClosed) {
    Connect();
    // Connect() opens no socket by itself. Disconnecting now still yields true but adds nothing to
    // ends, which holds a single entry at the end; after a real close the same call yields false.
    EXPECT_TRUE(Await(connector.DisconnectAsync()));
    ASSERT_TRUE(Await(connector.ConnectAsync(2, 5000)));

    Server->SendRemoteCommand("one");
    Server->SendRemoteCommand("two");
    RunFrames();
    EXPECT_THAT(heard, ElementsAre("one", "two"));

    connector.SendMessage("back");
    EXPECT_TRUE(RunUntil([&] { return host.Sockets().at(0)->Received == std::vector<std::string>{"back"}; }, 1e6));

    EXPECT_TRUE(Await(connector.DisconnectAsync()));
    EXPECT_THAT(ends, ElementsAre(CloseStatusCode::LocalClose));
    EXPECT_FALSE(Await(connector.DisconnectAsync()));
}

TEST_F(RemoteTesting, ARefusedTokenIsTriedAgainAfterThePause) {
    Connect();
    Server->RevokeTokens();
    // With zero tries allowed nothing is sent or reported: the two entries counted in ends below
    // come from the next call.
    EXPECT_FALSE(Await(connector.ConnectAsync(0, 5000)));
    EXPECT_EQ(host.RequestCount(), 0u);

    ExpectWarning("[ClientWebsocketHandler - ConnectAsync]");
    const double start = Clock::UnscaledTime();
    // Two tries with one 5000 ms pause between them take about 5 seconds. A pause after the last
    // try as well would make it 10.
    EXPECT_FALSE(Await(connector.ConnectAsync(2, 5000)));
    EXPECT_NEAR(Clock::UnscaledTime() - start, 5, 0.2);
    EXPECT_EQ(host.RequestCount(), 2u);
    EXPECT_EQ(ends.size(), 2u);
    EXPECT_THAT(host.Sockets(), testing::IsEmpty());
}

TEST_F(RemoteTesting, OverlappingConnectsShareOneSocketAndLeaveItAlone) {
    Connect();
    const Task<bool> first = connector.ConnectAsync(2, 5000);
    const Task<bool> second = connector.ConnectAsync(2, 5000);
    EXPECT_TRUE(Await(first));
    EXPECT_TRUE(Await(second));

    // Twelve seconds outlast the 5-second pause, so a leftover second try would show up as another
    // request or a reported close.
    SdkWorld::Run(12);
    EXPECT_EQ(host.RequestCount(), 1u);
    EXPECT_THAT(ends, testing::IsEmpty());
}

TEST_F(RemoteTesting, NoTokenChangesTheAddress) {
    BuildManager::Build::Data().StoreVendor = BuildManager::StoreVendor::GooglePlay;
    const GMConfig config;
    GMCAuthenticator authenticator(nullptr, config);
    // Unescaped, this token would add a platform parameter of its own and cut the query at the #.
    // Escaped, these characters become %26, %3D and %23, and the token stays one value.
    authenticator.SetSessionToken("a&platform=b#c");
    host.OnSocket("/rct");

    GmRemoteTestingConnector odd(authenticator, "wss://ws.veskar.example", "my game");
    ASSERT_TRUE(Await(odd.ConnectAsync(1, 0)));
    EXPECT_EQ(host.Sockets().at(0)->Opening.Query, "game_code=my%20game&token=a%26platform%3Db%23c&platform=android");
}

TEST_F(RemoteTesting, OpensAndClosesInStepAndHoldsNoFrameInBetween) {
    Connect();
    const Task<bool> opening = connector.ConnectAsync(1, 0);
    RunFrames(2);
    ASSERT_TRUE(opening.HasEnded() && opening.Result());

    // Frames that waited for the socket would take as long as they stand for.
    EXPECT_LT(RealSecondsOf([&] { SdkWorld::Run(30); }), 10);

    const Task<bool> closing = connector.DisconnectAsync();
    RunFrames();
    EXPECT_TRUE(closing.HasEnded());
}

TEST_F(RemoteTesting, ASilentServerTimesOutWithoutHoldingFrames) {
    Connect();
    // Two requests are spoiled, one for each try, so the connect at the end of the test is
    // answered normally.
    host.Spoil("GET", "/rct", Faults::Silence(), 2);
    ExpectWarning("[ClientWebsocketHandler - ConnectAsync]");

    const double start = Clock::UnscaledTime();
    EXPECT_LT(RealSecondsOf([&] { EXPECT_FALSE(Await(connector.ConnectAsync(2, 5000))); }), 3);
    // Two timeouts of 5 seconds plus the 5-second pause between the tries make 15.
    EXPECT_NEAR(Clock::UnscaledTime() - start, 15, 0.2);
    EXPECT_THAT(ends, ElementsAre(CloseStatusCode::ConnectFailure, CloseStatusCode::ConnectFailure));
    EXPECT_TRUE(Await(connector.ConnectAsync(1, 0)));
}

TEST_F(RemoteTesting, ADeafServerIsLeftWithoutHoldingFrames) {
    Connect();
    ASSERT_TRUE(Await(connector.ConnectAsync(1, 0)));
    host.Sockets().at(0)->GoDeaf();

    const double start = Clock::UnscaledTime();
    // The peer no longer answers the close, so the connector gives up after 5 seconds of SDK time,
    // still counts that as a successful disconnect and can connect again.
    EXPECT_LT(RealSecondsOf([&] { EXPECT_TRUE(Await(connector.DisconnectAsync())); }), 3);
    EXPECT_NEAR(Clock::UnscaledTime() - start, 5, 0.2);
    EXPECT_TRUE(Await(connector.ConnectAsync(1, 0)));
}

}  // namespace
}  // namespace Veskar::GameManager::ClientTesting
