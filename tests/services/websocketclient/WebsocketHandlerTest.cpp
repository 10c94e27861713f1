#include <chrono>

#include "engine/net/Network.h"
#include "services/websocketclient/WebGLWebSocketProvider.h"
#include "services/websocketclient/WebsocketHandler.h"
#include "standins/http/StandInServer.h"
#include "tests/services/OnlineWorld.h"

namespace Veskar::Core::CommunicationServices::WebsocketClient {
namespace {

using testing::ElementsAre;
using Opcode = ServedSocket::Opcode;
using enum CloseStatusCode;

class Websocket : public testing::Test {
protected:
    Websocket() { server.OnSocket("/chat"); }
    ~Websocket() override { EXPECT_THAT(world.LogText(), testing::Not(testing::HasSubstr("hush"))); }

    void Make(const std::string& address, int timeout = 5000, int pollPeriod = 100) {
        reasons.clear();
        handler = std::make_unique<WebsocketHandler>(address + "?token=hush", timeout, pollPeriod);
        handler->OnDisconnect.Subscribe([this](CloseStatusCode reason) { reasons.push_back(reason); });
    }
    ServedSocket& Connect() {
        EXPECT_TRUE(world.Await(handler->ConnectAsync()));
        return *server.Sockets().back();
    }
    bool AllHangUp() {
        return world.RunUntil([&] { return server.OpenConnectionCount() == 0; });
    }

    OnlineWorld world;
    StandInServer server;
    const std::string chat = server.SocketAddress("/chat");
    std::unique_ptr<WebsocketHandler> handler;
    std::vector<CloseStatusCode> reasons;
};

TEST_F(Websocket, CarriesTextsBothWaysAndClosesOnce) {
    for (const int pollPeriod : {100, 0}) {
        Make(chat, 5000, pollPeriod);
        int heard = 0;
        handler->OnReceiveMessage.Subscribe([&] { ++heard; });
        handler->Send("early");
        ServedSocket& peer = Connect();
        handler->OnReceiveMessage.Subscribe([] { ADD_FAILURE() << "came too late to be called"; });

        const std::string large = std::string(1023, 'x') + "é" + std::string(2000, 'y');
        peer.SendBinary("\xFF");
        peer.SendText(large);
        peer.SendText("hush");
        handler->Send("hush");
        ASSERT_TRUE(world.RunUntil([&] { return heard == 2 && peer.Received.size() == 2; }));
        EXPECT_THAT(peer.Received, ElementsAre("early", "hush"));
        EXPECT_EQ(handler->TryDequeueString(), large);

        EXPECT_TRUE(world.Await(handler->CloseAsync()));
        EXPECT_FALSE(world.Await(handler->CloseAsync()));
        EXPECT_FALSE(world.Await(handler->ConnectAsync()));
        ASSERT_TRUE(world.RunUntil([&] { return !peer.IsOpen; }));
        EXPECT_EQ(peer.CloseCode, 1000);
        EXPECT_EQ(peer.CloseReason, "Normal Close");
        EXPECT_THAT(reasons, ElementsAre(LocalClose));
        EXPECT_EQ(handler->GetQueuedStringCount(), 1);
    }
}

TEST_F(Websocket, EveryFailureToConnectEndsInTimeAndLeavesNothingOpen) {
    world.ExpectWarning("Connection failure on WebSocket - Uri: wss://");
    const std::optional<Answer> replies[] = {Answer{.Status = 401, .Body = "hush"},
                                             Answer{.Status = 200},
                                             Answer{.DelaySeconds = 20},
                                             Answer::Silence(),
                                             Answer::HangUp(),
                                             Answer{.Raw = "\x01 hush\r\n\r\n"},
                                             Answer{.Raw = "HTTP/1.1 101 Swi"},
                                             std::nullopt};
    Network::Settings().Hosts["closed.example.com"] = {"127.0.0.1", 1};

    for (const std::optional<Answer>& reply : replies) {
        SCOPED_TRACE(&reply - replies);
        if (reply) server.On("GET", "/chat", *reply);
        Make(reply ? chat : "wss://closed.example.com/", 300);

        const auto start = std::chrono::steady_clock::now();
        const double gameStart = Clock::UnscaledTime();
        EXPECT_FALSE(world.Await(handler->ConnectAsync()));
        EXPECT_LT(Clock::UnscaledTime() - gameStart, 0.35);
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(2));
        EXPECT_TRUE(AllHangUp());

        handler->Dispose();
        EXPECT_EQ(handler->State(), SocketState::ClosedError);
        EXPECT_THAT(reasons, ElementsAre(ConnectFailure));
    }

    world.ExpectWarning("[ClientWebsocketHandler - ConnectAsync] Exception on WebSocket");
    Make("no address");
    EXPECT_FALSE(world.Await(handler->ConnectAsync()));
    EXPECT_THAT(reasons, ElementsAre(ConnectException));
}

TEST_F(Websocket, EveryEndOfAnOpenConnectionIsToldOnce) {
    world.ExpectWarning("[ClientWebsocketHandler - ListenWorker] Exception on WebSocket");
    const std::pair<std::function<void(ServedSocket&)>, CloseStatusCode> endings[] = {
        {[](ServedSocket& peer) { peer.Close(4001, "hush"); }, RemoteClose},
        {[](ServedSocket& peer) { peer.Cut(); }, ListenException},
        {[](ServedSocket& peer) { peer.SendRaw("\xFF\xFF nonsense, hush"); }, ListenException},
        {[](ServedSocket& peer) { peer.SendText("\xC3 no UTF-8"); }, ListenException},
        {[](ServedSocket& peer) {
             peer.SendRaw(ServedSocket::Frame(Opcode::Text, "hush, half").substr(0, 7)), peer.Cut();
         },
         ListenException},
        {[&](ServedSocket&) { handler->CancelWorkers(); }, LocalClose},
        {[&](ServedSocket&) { handler->Dispose(); }, LocalClose},
    };
    for (const auto& ending : endings) {
        SCOPED_TRACE(&ending - endings);
        Make(chat);
        ending.first(Connect());
        ASSERT_TRUE(world.RunUntil([&] { return !reasons.empty(); }, 5));
        EXPECT_TRUE(AllHangUp());
        world.Run(0.3);
        EXPECT_THAT(reasons, ElementsAre(ending.second));
        EXPECT_EQ(handler->IsState(SocketState::ClosedError), ending.second == ListenException);
        EXPECT_EQ(handler->GetQueuedStringCount(), 0);
    }
}

TEST_F(Websocket, ClosingInAnswerToAMessageStillShakesHands) {
    Make(chat);
    handler->OnReceiveMessage.Subscribe([&] { handler->CloseAsync(); });
    ServedSocket& peer = Connect();
    peer.SendText("bye");
    ASSERT_TRUE(world.RunUntil([&] { return !peer.IsOpen && !reasons.empty(); }));
    EXPECT_EQ(peer.CloseCode, 1000);
}

TEST_F(Websocket, ACloseThatIsNeverAnsweredEndsAtTheTimeOutAndHangsUp) {
    Make(chat, 1000);
    ServedSocket& peer = Connect();
    peer.GoDeaf();

    const Task<bool> closing = handler->CloseAsync();
    world.Run(0.9);
    EXPECT_EQ(handler->State(), SocketState::Closing);
    world.Run(0.15);
    ASSERT_TRUE(closing.HasSucceeded());
    EXPECT_TRUE(closing.Result());
    EXPECT_EQ(handler->State(), SocketState::ClosedNormal);
    EXPECT_TRUE(AllHangUp());
    EXPECT_THAT(reasons, ElementsAre(LocalClose));
}

TEST_F(Websocket, MayBeDestroyedWhileConnectingAndInItsOwnEvents) {
    Make(chat);
    const Task<bool> connecting = handler->ConnectAsync();
    handler.reset();
    EXPECT_FALSE(world.Await(connecting));

    for (const bool inMessage : {true, false}) {
        Make(chat);
        if (inMessage) handler->OnReceiveMessage.Subscribe([&] { handler.reset(); });
        handler->OnDisconnect.Subscribe([&] { handler.reset(); });
        ServedSocket& peer = Connect();
        peer.SendText("one");
        peer.Close();
        EXPECT_TRUE(world.RunUntil([&] { return !handler; }));
        EXPECT_TRUE(AllHangUp());
    }
}

TEST_F(Websocket, TheBrowsersEventsReachTheProviderOfTheirNumberWhileItLives) {
    using Browser = WebGLWebSocketProvider;
    std::optional<Browser> provider(std::in_place, 7);
    int heard = 0;
    provider->OnListenQueueReceivedMessage.Subscribe([&] { ++heard; });

    Browser::DelegateOnOpenEvent(7);
    Browser::DelegateOnErrorEvent(8, "of another socket");
    Browser::DelegateOnMessageEvent(7, R"({"token":"hush"})");
    EXPECT_EQ(provider->State(), ProviderSocketState::Open);
    EXPECT_EQ(provider->ListenQueue.TryDequeue(), R"({"token":"hush"})");

    provider.reset();
    Browser::DelegateOnMessageEvent(7, "late");
    EXPECT_EQ(heard, 1);
}

}  // namespace
}  // namespace Veskar::Core::CommunicationServices::WebsocketClient
