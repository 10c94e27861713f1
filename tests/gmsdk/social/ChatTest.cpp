#include "gmsdk/social/GMChatService.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::GameManager::Chat {
namespace {

using testing::ElementsAre;

struct ClanChat : testing::Test {
    ClanChat() {
        world.Connect();
        sockets.OnSocket("/");
        chat.OnDisconnect.Subscribe([this](CloseStatusCode reason) { reasons.push_back(reason); });
    }

    ServedSocket& Open(const std::string& clanId) {
        EXPECT_TRUE(world.Await(chat.ConnectAsync(clanId, 30'000, 0)));
        return *sockets.Sockets().back();
    }

    // Declared ahead of world and thus destroyed after it, so a close reported while the SDK is
    // torn down still finds a live list.
    std::vector<CloseStatusCode> reasons;
    SdkWorld world;
    StandInServer sockets{"ws.veskar.example"};
    GMChatService& chat = *world.Sdk->ChatService;
};

}  // namespace

TEST_F(ClanChat, CarriesRequestsMessagesAndHistory) {
    chat.SendMessage("lost");
    EXPECT_TRUE(world.Await(chat.DisconnectAsync()));
    ServedSocket& peer = Open("a&b");
    EXPECT_THAT(peer.Opening.Query, testing::MatchesRegex("channel=a%26b&token=.+"));

    chat.SendMessage("\"hi\"");
    chat.GetHistory();
    chat.GetConnectionCount();
    // The message sent before any socket was open is dropped, not queued: exactly three texts
    // arrive, and "lost" is not among them.
    ASSERT_TRUE(world.RunUntil([&] { return peer.Received.size() == 3; }));
    EXPECT_THAT(peer.Received, ElementsAre(R"({"message":"sendmessage","data":{"message":"\"hi\""}})",
                                           R"({"message":"requesthistory"})", R"({"message":"countconnections"})"));

    std::vector<GMChatMessage> heard;
    std::vector<std::vector<GMChatMessage>> histories;
    chat.OnMessageReceived.Subscribe([&](const std::vector<GMChatMessage>& one) { heard.push_back(one.at(0)); });
    chat.OnMessageHistoryReceived.Subscribe([&](const std::vector<GMChatMessage>& all) { histories.push_back(all); });
    for (const char* text :
         {"null", "7", "<html>", "[1]", R"({"time_sent":"noon"})", R"({"count":3})",
          R"({"message":"m","time_sent":5,"player_id":"p","message_type":"t","message_id":"i","hidden":true})",
          R"([{"message":"a"},null,{"message":"b"}])"})
        peer.SendText(text);
    // The history is sent last, so once it has arrived the frames before it have been handled.
    // Unreadable ones are logged and skipped without ending the connection.
    ASSERT_TRUE(world.RunUntil([&] { return !histories.empty(); }));
    EXPECT_THAT(heard, ElementsAre(GMChatMessage{}, GMChatMessage{"m", 5, "p", "t", "i", false, true}));
    EXPECT_THAT(histories, ElementsAre(ElementsAre(GMChatMessage{"a"}, GMChatMessage{"b"})));
    world.ExpectWarning("Dropped a null");
    world.ExpectError("[GMChatService] Unknown Message: 7");
    world.ExpectError("[GMChatService] Unknown Message: <html>");
    world.ExpectError("[GMChatService] Exception on deserialising");
    EXPECT_EQ(world.CountLogged("Exception on deserialising"), 2);
}

TEST_F(ClanChat, ReportsADroppedSocketOnceAndConnectsAgain) {
    world.AllowAnyLog();
    Open("first");
    Open("second").Cut();  // the first is replaced, which is no news
    ASSERT_TRUE(world.RunUntil([&] { return !reasons.empty(); }));
    // Further frames give a second report of the same drop time to appear.
    world.RunFrames(20);
    EXPECT_FALSE(chat.IsConnected());
    EXPECT_FALSE(world.Await(chat.DisconnectAsync()));
    EXPECT_EQ(reasons.size(), 1u);

    chat.SendMessage("lost");
    ServedSocket& peer = Open("second");
    chat.GetHistory();
    ASSERT_TRUE(world.RunUntil([&] { return !peer.Received.empty(); }));
    EXPECT_THAT(peer.Received, ElementsAre(R"({"message":"requesthistory"})"));

    // From within the report, too.
    chat.OnDisconnect.Subscribe([&](CloseStatusCode reason) {
        // Limited to RemoteClose, since the LocalClose at the end of the test would otherwise open
        // a new socket again.
        if (reason == CloseStatusCode::RemoteClose) chat.ConnectAsync("third", 30'000, 0);
    });
    peer.Close();
    ASSERT_TRUE(world.RunUntil([&] { return reasons.size() == 2 && chat.IsConnected(); }));
    EXPECT_TRUE(world.Await(chat.DisconnectAsync()));
    EXPECT_THAT(reasons, ElementsAre(testing::_, CloseStatusCode::RemoteClose, CloseStatusCode::LocalClose));
}

TEST_F(ClanChat, ReportsOnceThoughAReplacedConnectIsTriedAgain) {
    world.AllowAnyLog();
    const auto insist = [](GMChatService& service) -> Task<> {
        for (int tries = 0; tries < 3; ++tries) {
            if (co_await service.ConnectAsync("first", 30'000, 0)) break;
        }
    };
    // The loop starts connecting and is then overtaken by the second connect. Whichever attempt
    // replaces the other, no replacement is reported, so the one entry in reasons comes from the
    // final disconnect.
    const Task<> first = insist(chat);
    world.Await(chat.ConnectAsync("second", 30'000, 0));
    world.Await(first);
    EXPECT_TRUE(world.Await(chat.DisconnectAsync()));
    EXPECT_THAT(reasons, ElementsAre(CloseStatusCode::LocalClose));
}

}  // namespace Veskar::GameManager::Chat
