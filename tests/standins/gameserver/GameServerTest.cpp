#include <deque>
#include <filesystem>
#include <fstream>
#include <future>
#include <thread>

#include <netinet/in.h>
#include <unistd.h>

#include "engine/base/Clock.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/json/JsonValue.h"
#include "engine/net/WebRequest.h"
#include "standins/gameserver/GameServer.h"
#include "standins/http/Faults.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar::StandIns {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

const std::string k_api = "https://api.veskar.example";
const std::string k_save = "/player-state/player-1";

std::string Base64(const std::string& bytes) {
    constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    for (size_t bit = 0; bit < bytes.size() * 8; bit += 6)
        text += digits[(bytes[bit / 8] << 8 | bytes[bit / 8 + 1]) >> (10 - bit % 8) & 63];
    return text + std::string(-text.size() % 4, '=');
}

JsonValue BodyOf(const WebResponse& response) {
    return JsonValue::Parse(response.Body);
}

/// A connection past all manners, from this machine.
class Intruder {
public:
    Intruder(int port, const std::string& words) : _socket(socket(AF_INET, SOCK_STREAM, 0)) {
        const sockaddr_in place{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        connect(_socket, reinterpret_cast<const sockaddr*>(&place), sizeof(place));
        send(_socket, words.data(), words.size(), MSG_NOSIGNAL | MSG_DONTWAIT);
    }
    Intruder(const Intruder&) = delete;
    Intruder& operator=(const Intruder&) = delete;
    ~Intruder() { close(_socket); }

private:
    int _socket;
};

class LocalServer : public testing::Test {
protected:
    LocalServer() {
        Start();
        login = LogIn();
        token = login["session-token"].Text();
    }

    void Start() { server.emplace(GameServerSettings{.Folder = folder / "cloud", .LiveOpsFolder = folder.Path()}); }

    Task<WebResponse> Begin(std::string method, const std::string& path, std::string body = {}, WebHeaders more = {}) {
        WebHeaders headers{{"Authorization", "Bearer " + token}, {"X-Game-Code", "mirel"}};
        for (const auto& [name, value] : more) headers.Set(name, value);
        const std::string address = path.starts_with('/') ? k_api + path : path;
        return Web::Send({.Method = method, .Address = address, .Headers = headers, .Body = body});
    }
    WebResponse Ask(std::string method, const std::string& path, std::string body = {}, WebHeaders more = {}) {
        return world.Await(Begin(method, path, body, more));
    }
    JsonValue LogIn(std::string body = R"({"game-code": "mirel"})") {
        return BodyOf(Ask("POST", "/players/login", body));
    }
    WebResponse Renew(const std::string& secret, const std::string& playerId = "player-1") {
        const std::string credential = Base64(login["session-id"].Text() + ":" + secret);
        return Ask("PUT", "/session/" + playerId, {}, {{"Authorization", "Basic " + credential}});
    }
    WebResponse Renew() { return Renew(login["session-secret"].Text()); }

    TestWorld world;
    TemporaryFolder folder;
    std::optional<GameServer> server;
    JsonValue login;
    std::string token;
};

TEST_F(LocalServer, ASessionOutlivesItsTokensAndTheServer) {
    const WebResponse player = Ask("GET", login["links"].Elements().at(0)["href"].Text());
    EXPECT_EQ(player.Headers.Find("Content-Type"), "application/vnd.veskar.players.player.v2+json");
    EXPECT_EQ(BodyOf(player)["player-id"], login["player-id"]);
    const std::string secret = BodyOf(Ask("GET", "/player-summary/player-1/secret"))["secret"].Text();

    const JsonValue session = BodyOf(Renew());
    EXPECT_EQ(session["session-id"], login["session-id"]);
    EXPECT_EQ(session["session-secret"], login["session-secret"]);
    EXPECT_NE(session["session-token"], login["session-token"]);
    EXPECT_EQ(Ask("GET", "/players/player-1").Status, 200) << "the older token";

    server->SetDate(*DateTime::Parse(login["session-expires"].Text()));
    EXPECT_EQ(Ask("GET", "/players/player-1").Status, 401);

    Start();
    token = BodyOf(Renew())["session-token"].Text();
    EXPECT_EQ(BodyOf(Ask("GET", "/player-summary/player-1/secret"))["secret"].Text(), secret);

    const std::string file = folder / "cloud/GameServer.sqlite";
    using enum std::filesystem::perms;
    EXPECT_EQ(std::filesystem::status(file).permissions(), owner_read | owner_write);
    for (const char* name : {"session-secret", "session-token", "device-secret"})
        EXPECT_THAT(ContentOf(file), Not(HasSubstr(login[name].Text())));

    server->DeletePlayer("player-1");
    EXPECT_EQ(Renew().Status, 410);
}

TEST_F(LocalServer, ChecksEveryCredential) {
    const std::string device = R"({"game-code": "mirel", "device-id": ")" + login["device-id"].Text();
    EXPECT_NE(LogIn(device + R"(", "device-secret": "guessed"})")["device-id"], login["device-id"]);
    EXPECT_EQ(LogIn(device + R"(", "device-secret": )" + login["device-secret"].ToJson() + "}")["device-id"],
              login["device-id"]);
    EXPECT_EQ(Ask("PUT", "/devices/" + login["device-id"].Text(), R"({"device-secret": "guessed"})").Status, 403);
    EXPECT_EQ(Renew("' OR 1 --").Status, 401);
    EXPECT_EQ(Renew(login["session-secret"].Text(), "player-2").Status, 401);

    const std::pair<const char*, const char*> routes[] = {{"GET", "/players/player-2"},
                                                          {"GET", "/player-state/player-2"},
                                                          {"PUT", "/player-state/player-2"},
                                                          {"GET", "/player-summary/player-2/secret"},
                                                          {"GET", "/player-summary/player-2/consent"},
                                                          {"PUT", "/player-summary/player-2/consent/targeted-ads"},
                                                          {"GET", "/client-settings/a"},
                                                          {"GET", "/contentengine"}};
    for (const auto& [method, path] : routes) {
        EXPECT_EQ(Ask(method, path, {}, {{"Authorization", "Bearer guessed"}}).Status, 401) << path;
        EXPECT_EQ(Ask(method, path, {}, {{"X-Game-Code", "other"}}).Status, 401) << path;
        EXPECT_EQ(Ask(method, path).Status == 403, std::string(path).starts_with("/player")) << path;
    }
}

TEST_F(LocalServer, TwoServersOnOneFolderGuardASaveByItsTag) {
    EXPECT_EQ(Ask("GET", k_save).Status, 404);
    EXPECT_EQ(Ask("PUT", k_save, "{").Status, 400);
    EXPECT_EQ(Ask("PUT", k_save, "{}").Status, 422);

    server->SetDate(DateTime::Utc(2020, 2, 3, 4, 5, 6));
    const WebResponse first = Ask("PUT", k_save, R"({"data": {"Coins": 1.50}})");
    const std::string tag = *first.Headers.Find("ETag");
    EXPECT_THAT(tag, testing::MatchesRegex("\".+\""));
    EXPECT_EQ(Ask("GET", k_save).Body, R"({"data":{"Coins":1.50},"last_modified":"2020-02-03T04:05:06Z"})");
    const WebResponse second = Ask("PUT", k_save, R"({"data": 2})", {{"If-Match", tag}});
    EXPECT_EQ(second.Status, 200);

    GameServer({.Domain = "other.example", .Folder = folder / "cloud"}).SetSave("player-1", "3");
    EXPECT_EQ(Ask("PUT", k_save, R"({"data": 4})", {{"If-Match", *second.Headers.Find("ETag")}}).Status, 412);
    EXPECT_EQ(server->SaveOf("player-1"), "3");
}

TEST_F(LocalServer, TellsOnlyTheConsentsThatWereAnswered) {
    const std::string path = "/player-summary/player-1/consent";
    Ask("PUT", path + "/terms-of-service", R"({"consent-version":"2","consent-timestamp":100,"consent-given":false})");

    const JsonValue list =
        BodyOf(Ask("GET", path, {}, {{"Accept", "application/vnd.veskar.player-summary.consent-list.v2+json"}}));
    ASSERT_EQ(list["required-consents"].Elements().size(), 6u);
    for (const JsonValue& item : list["required-consents"].Elements()) {
        if (item["service"].Text() == "terms-of-service") {
            EXPECT_THAT(item.ToJson(), HasSubstr(R"("consent-version":"2","consent-given":"false","timestamp":"100")"));
        } else {
            EXPECT_FALSE(item.Find("consent-given") || item.Find("timestamp"));
        }
    }
    EXPECT_EQ(Ask("GET", path).Body,
              R"({"consent_url":"https://veskar.example/consent/player-1","consent_timestamp":"100"})");
}

TEST_F(LocalServer, ItsDateIgnoresTheDevices) {
    const DateTime before = Clock::UtcNow();
    Clock::SetUtcNow(before.AddDays(9));
    world.Run(2);
    const JsonValue answer = BodyOf(Ask("GET", "/time/now/utc"));
    EXPECT_NEAR((*DateTime::Parse(answer["data"]["time"].Text()) - before).TotalSeconds(), 2, 0.1);
}

TEST_F(LocalServer, OffersEachSoundFileOfTheLiveOpsFolderByName) {
    std::ofstream(folder / "b #1.json") << R"({"type": "b", "payload": null})";
    std::ofstream(folder / "a.json") << R"({"type": "a", "payload": {"Price": 3}})";
    std::ofstream(folder / "notes.txt") << "not for the game";
    const char* damaged[] = {"",
                             "{",
                             "[]",
                             R"({"type": "c"})",
                             R"({"payload": 1})",
                             R"({"type": "c", "payload": 1, "segmentation-conditions": {"client-version": {}}})"};
    for (size_t i = 0; i < std::size(damaged); ++i) {
        const std::string name = "damaged" + std::to_string(i) + ".json";
        std::ofstream(folder / name) << damaged[i];
        world.ExpectWarning(name + " is no live-ops entry");
    }

    const JsonValue index = BodyOf(Ask("GET", "/contentengine"));
    std::vector<std::string> entries;
    for (const JsonValue& reference : index["live-ops"]["ota"].Elements()) {
        const JsonValue entry = BodyOf(Ask("GET", reference["links"].Elements().at(1)["href"].Text()));
        entries.push_back(entry["content-analytics-id"]["otaName"].Text() + entry["data"].ToJson());
    }
    EXPECT_THAT(entries, ElementsAre(R"(a{"type":"a","payload":{"Price":3}})", R"(b #1{"type":"b","payload":null})"));
}

TEST_F(LocalServer, KeepsEveryVersionOfClientSettings) {
    server->AddClientSettings("a", "10");
    server->AddClientSettings("a", "20");
    EXPECT_EQ(Ask("GET", "/client-settings/a").Body, R"({"data":20})");
    EXPECT_EQ(Ask("GET", "/client-settings/a?version=1").Body, R"({"data":10})");
    EXPECT_EQ(Ask("GET", "/client-settings/a?version=3").Status, 404);
    EXPECT_EQ(Ask("GET", "/client-settings/a?version=x").Status, 422);
}

TEST_F(LocalServer, AFaultSpoilsOneRequestBeforeOrAfterTheServerActs) {
    std::string seen;
    for (const auto& [name, fault] : Faults::Quick()) {
        server->SetSave("player-1", "0");
        server->Spoil(server->RequestCount() + 1, fault);
        EXPECT_EQ(Ask("GET", k_save).Status, 200);
        const WebResponse spoiled = Ask("PUT", k_save, R"({"data": 1})");
        seen += std::to_string(spoiled.Status) + ":" + *server->SaveOf("player-1") + " ";
    }
    EXPECT_EQ(seen, "0:0 0:1 401:0 410:0 412:0 500:0 200:0 0:1 200:1 200:1 ");

    server->Spoil("GET", "/player-state/*", Faults::EmptyObject());
    EXPECT_EQ(Ask("GET", k_save).Body, "{}");
    EXPECT_NE(Ask("GET", k_save).Body, "{}");
    EXPECT_EQ(server->RequestCount("PUT", "/player-state/{id}"), 10);
}

TEST_F(LocalServer, TheNextFrameBringsEveryAnswerInTheOrderAskedUnlessItIsHeldBack) {
    server->On("GET", "/slow", [](const ServedRequest&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(60));
        return Answer{.Body = std::string(4 << 20, 'x')};
    });
    server->On("GET", "/silent", Answer::Silence());
    server->Spoil("GET", "/contentengine", Faults::Delay(0.3));

    Referable listener;
    std::vector<std::string> heard;
    for (const std::string path : {"/slow", "/contentengine", "/time/now/utc", "/silent", "/none"})
        Begin("GET", path).WhenEnded(&listener, [&heard, path] { heard.push_back(path); });
    world.RunFrames(1);
    EXPECT_THAT(heard, ElementsAre("/slow", "/time/now/utc", "/none"));
    EXPECT_TRUE(world.RunUntil([&] { return heard.back() == "/contentengine"; }));
}

TEST_F(LocalServer, TwoThousandIntrudersKeepNoGameOut) {
    const std::string manners[] = {
        "",                                                                                              // silent
        "GET /time",                                                                                     // slow
        "PUT /player-state/player-1 HTTP/1.1\r\nHost: localhost\r\nContent-Length: 200000000\r\n\r\nx",  // oversized
        "GET /time/now/utc HTTP/1.1\r\nHost: localhost\r\n\r\n"};                                        // never reads
    std::atomic<bool> isOver = false;
    const auto flood = std::async(std::launch::async, [&, port = server->Port()] {
        std::deque<Intruder> intruders;
        for (int i = 0; i < 2000; ++i) {
            intruders.emplace_back(port, manners[i % std::size(manners)]);
            if (intruders.size() > 300) intruders.pop_front();
        }
        isOver = true;
    });

    int answers = 0;
    for (; !isOver; ++answers) ASSERT_EQ(Ask("GET", "/time/now/utc").Status, 200) << answers;
    EXPECT_GT(answers, 0);
    EXPECT_LE(server->OpenConnectionCount(), 100);
}

TEST_F(LocalServer, RefusesWhatAWebPageCouldSend) {
    EXPECT_EQ(Ask("GET", "/time/now/utc", {}, {{"Origin", "https://page.example"}}).Status, 403);
    EXPECT_EQ(Ask("GET", "/time/now/utc", {}, {{"Host", "page.example"}}).Status, 403);
    EXPECT_EQ(Ask("GET", "/time/now/utc", {}, {{"Host", "LOCALHOST:80"}}).Status, 200);
}

}  // namespace
}  // namespace Veskar::StandIns
