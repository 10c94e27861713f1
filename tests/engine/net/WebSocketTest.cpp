#include <thread>

#include "engine/base/Random.h"
#include "engine/net/WebSocket.h"
#include "standins/http/StandInServer.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

using Opcode = ServedSocket::Opcode;

class WebSocketTest : public testing::Test {
protected:
    WebSocketTest() { Server.OnSocket("/chat"); }

    /// Gives the server's end.
    ServedSocket& Open(WebSocket& socket) {
        World.Await(socket.Connect(Server.SocketAddress("/chat?token=secret")));
        return *Server.Sockets().back();
    }

    bool AllHangUp() {
        return World.RunUntil([&] { return Server.OpenConnectionCount() == 0; });
    }

    TestWorld World;
    StandInServer Server;
    WebSocket Socket;
};

TEST_F(WebSocketTest, SendsInOrderAndClosesAfterTheLastText) {
    ServedSocket& server = Open(Socket);
    EXPECT_EQ(Socket.State(), WebSocketState::Open);
    EXPECT_EQ(server.Opening.Query, "token=secret");

    const std::string large(200'000, 'x');
    const Task<WebSocketFragment> listening = Socket.Receive(1024);
    for (const std::string& text : {std::string("one"), large, std::string()}) Socket.SendText(text);
    const Task<> closing = Socket.Close(1000, "Normal Close");
    EXPECT_EQ(Socket.State(), WebSocketState::CloseSent);

    World.Await(closing);
    EXPECT_EQ(Socket.State(), WebSocketState::Closed);
    EXPECT_EQ(listening.Result().Kind, WebSocketMessageKind::Close);
    ASSERT_TRUE(World.RunUntil([&] { return !server.IsOpen; }));
    EXPECT_THAT(server.Received, testing::ElementsAre("one", large, ""));
    EXPECT_EQ(server.CloseCode, 1000);
    EXPECT_EQ(server.CloseReason, "Normal Close");
    EXPECT_THROW(Socket.SendText("late"), InvalidOperationError);
}

TEST_F(WebSocketTest, ReceivesFragmentsUntilTheServerCloses) {
    ServedSocket& server = Open(Socket);
    server.SendRaw(ServedSocket::Frame(Opcode::Text, "hel", false) + ServedSocket::Frame(Opcode::Ping, "") +
                   ServedSocket::Frame(Opcode::Continuation, "lo you"));
    server.SendBinary("\xFF");
    server.SendText("");
    server.Close(4001, "bye");

    using enum WebSocketMessageKind;
    const WebSocketFragment expected[] = {
        {Text, "hell", false}, {Text, "o yo", false}, {Text, "u"}, {Binary, "\xFF"}, {Text, ""}, {Close, ""}};
    for (const auto& [kind, bytes, endsMessage] : expected)
        EXPECT_THAT(World.Await(Socket.Receive(4)), testing::FieldsAre(kind, bytes, endsMessage));

    EXPECT_EQ(Socket.State(), WebSocketState::CloseReceived);
    EXPECT_EQ(Socket.CloseCode(), 4001);
    EXPECT_EQ(Socket.CloseReason(), "bye");
    World.Await(Socket.Close(1000, ""));
    EXPECT_EQ(Socket.State(), WebSocketState::Closed);
}

TEST_F(WebSocketTest, ReadsAheadAndKeepsWhatCameBeforeTheEnd) {
    ServedSocket& server = Open(Socket);
    for (int i = 0; i < 300; ++i) server.SendText(std::to_string(i));
    server.Close();
    ASSERT_TRUE(World.RunUntil([&] { return !server.IsOpen; })) << "the close is answered while nobody receives";

    EXPECT_THROW(World.Await(Socket.SendText("too late")), WebSocketError);
    for (int i = 0; i < 300; ++i) ASSERT_EQ(Socket.Receive(10).Result().Bytes, std::to_string(i));
    EXPECT_EQ(Socket.Receive(10).Result().Kind, WebSocketMessageKind::Close);
}

TEST_F(WebSocketTest, StopsReadingWhileTooMuchIsNotTaken) {
    ServedSocket& server = Open(Socket);
    for (int i = 0; i < 3000; ++i) server.SendText(std::to_string(i));
    server.Close();
    std::this_thread::sleep_for(std::chrono::milliseconds(500));  // ample to read all, were there no bound
    World.RunFrames(2);
    EXPECT_TRUE(server.IsOpen);

    for (int i = 0; i < 3000; ++i) ASSERT_EQ(World.Await(Socket.Receive(10)).Bytes, std::to_string(i));
    EXPECT_EQ(World.Await(Socket.Receive(10)).Kind, WebSocketMessageKind::Close);
}

TEST_F(WebSocketTest, HostileFramesFailTheWaitAndAbort) {
    const std::string half =
        ServedSocket::Frame(Opcode::Binary, std::string(WebSocket::MaxMessageBytes / 2 + 1, 'x'), false);
    const std::pair<const char*, std::string> cases[] = {
        {"claims exabytes", "\x82\x7F\x7F\xFF\xFF\xFF\xFF\xFF\xFF\xFF"},
        {"too long in parts", half + '\0' + half.substr(1)},
        {"no UTF-8", ServedSocket::Frame(Opcode::Text, "\xC3\x28")},
        {"unknown opcode", ServedSocket::Frame(static_cast<Opcode>(3), "x")},
        {"continues nothing", ServedSocket::Frame(Opcode::Continuation, "x")},
        {"long ping", ServedSocket::Frame(Opcode::Ping, std::string(200, 'p'))},
        {"masked", "\x81\x81mask!"},
    };
    for (const auto& [name, bytes] : cases) {
        WebSocket socket;
        Open(socket).SendRaw(bytes);
        EXPECT_THROW(World.Await(socket.Receive(1024)), WebSocketError) << name;
        EXPECT_EQ(socket.State(), WebSocketState::Aborted) << name;
    }
    EXPECT_TRUE(AllHangUp());
}

TEST_F(WebSocketTest, NoiseAndACutAlwaysEndTheConnection) {
    for (int round = 0; round < 40; ++round) {
        std::string noise = ServedSocket::Frame(Opcode::Text, "hello") + ServedSocket::Frame(Opcode::Binary, "world");
        noise[Random::Index(noise.size())] = static_cast<char>(Random::Range(0, 256));
        WebSocket socket;
        ServedSocket& server = Open(socket);
        server.SendRaw(noise);
        server.Cut();
        for (int wait = 0; wait < 10 && socket.State() == WebSocketState::Open; ++wait) {
            const AnyTask received = socket.Receive(1024);
            ASSERT_TRUE(World.RunUntil([&] { return received.HasEnded(); }));
            static_cast<void>(received.Failure());
        }
        EXPECT_NE(socket.State(), WebSocketState::Open);
    }
}

TEST_F(WebSocketTest, AConnectThatIsGivenUpLeavesNoOpenSocket) {
    Server.On("GET", "/chat", Answer::Silence());
    const CancellationSource giveUp;
    const Task<> connecting = Socket.Connect(Server.SocketAddress("/chat"), giveUp.Token());
    ASSERT_TRUE(World.RunUntil([&] { return !Server.Requests().empty(); }));
    EXPECT_EQ(Socket.State(), WebSocketState::Connecting);
    EXPECT_EQ(Server.OpenConnectionCount(), 1);

    giveUp.Cancel();
    EXPECT_TRUE(connecting.IsCancelled());
    EXPECT_EQ(Socket.State(), WebSocketState::Aborted);
    EXPECT_TRUE(AllHangUp());
}

TEST_F(WebSocketTest, CancellingAfterAWaitHasEndedChangesNothing) {
    const CancellationSource source;
    World.Await(Socket.Connect(Server.SocketAddress("/chat"), source.Token()));
    source.Cancel();
    EXPECT_EQ(Socket.State(), WebSocketState::Open);
    EXPECT_TRUE(Socket.Receive(10, source.Token()).IsCancelled());
}

TEST_F(WebSocketTest, MayBeDestroyedWhileItWaitsOrByWhoeverItResumes) {
    auto socket = std::make_unique<WebSocket>();
    Open(*socket);
    const AnyTask abandoned = socket->Receive(10);
    socket = std::make_unique<WebSocket>();
    Open(*socket).Close();
    EXPECT_TRUE(abandoned.IsCancelled());

    const Referable owner;
    socket->Receive(10).WhenEnded(&owner, [&] { socket.reset(); });
    EXPECT_TRUE(World.RunUntil([&] { return !socket; }));
    EXPECT_TRUE(AllHangUp());
}

TEST_F(WebSocketTest, FailsToConnectWhereItIsNotWanted) {
    for (const std::string& address :
         {Server.SocketAddress("/other?secret"), std::string("wss://example.org/?secret")}) {
        WebSocket socket;
        EXPECT_THAT([&] { World.Await(socket.Connect(address)); },
                    testing::ThrowsMessage<WebSocketError>(testing::Not(testing::HasSubstr("secret"))));
    }
    EXPECT_THROW(Socket.Connect(Server.Address("/chat")), ArgumentError);
}

TEST_F(WebSocketTest, AcceptsOnlyAGoodCertificate) {
    using enum Certificate;
    for (const Certificate certificate : {Good, SelfSigned, Expired, OfAnotherHost}) {
        StandInServer secure("safe" + std::to_string(static_cast<int>(certificate)) + ".example.com", certificate);
        secure.OnSocket("/", [](ServedSocket& socket) { socket.OnMessage = &ServedSocket::SendText; });
        WebSocket socket;
        const Task<> connecting = socket.Connect(secure.SocketAddress("/"));
        if (certificate != Good) {
            EXPECT_THROW(World.Await(connecting), WebSocketError);
            EXPECT_TRUE(secure.Requests().empty());
            continue;
        }
        World.Await(connecting);
        socket.SendText("echo");
        EXPECT_EQ(World.Await(socket.Receive(10)).Bytes, "echo");
        World.Await(socket.Close(1000, ""));
    }
}

}  // namespace
}  // namespace Orvane
