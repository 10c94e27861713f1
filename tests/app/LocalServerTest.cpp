#include <filesystem>
#include <fstream>

#include "app/Program.h"
#include "engine/base/Global.h"
#include "engine/base/Text.h"
#include "engine/device/TemporaryFolder.h"
#include "engine/net/Address.h"
#include "engine/net/Network.h"
#include "engine/net/WebRequest.h"
#include "engine/world/RunReport.h"
#include "services/buildmanager/GmBaseUrl.h"
#include "services/http/HttpReport.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Veskar::App {
namespace {

/// Logs in, asks for the over-the-air entries, and tells the report.
class Visitor : public Component {
public:
    void OnStart() override { Visit("https://api." + GameManager::GmBaseUrl::Domain()); }

private:
    static Task<> Visit(std::string api) {
        const WebResponse answer =
            co_await Web::Send({.Method = "POST", .Address = api + "/players/login", .Body = R"({"game-code": "m"})"});
        if (answer.Status != 200) co_return;
        const JsonValue login = JsonValue::Parse(answer.Body);
        RunReport::Set("visitor", login["player-id"].Text());

        const WebResponse index = co_await Web::Send(
            {.Address = api + "/contentengine",
             .Headers = {{"Authorization", "Bearer " + login["session-token"].Text()}, {"X-Game-Code", "m"}}});
        RunReport::Set("entries", JsonValue::Parse(index.Body)["live-ops"]["ota"].Elements().size());
    }
};

class EmbeddedServer : public testing::Test {
protected:
    ~EmbeddedServer() override { DropGlobals(); }

    /// Gives the report of a run of three frames. "@" stands for the test's folder.
    JsonValue Play(const std::string& line) {
        Scenes::Define("Gate", [](SceneObject& holder) { holder.AddChild("Visitor").AddComponent<Visitor>(); });
        std::vector<std::string> words =
            Split("--headless --scene Gate --seconds 0.05 --report @/report " + line, ' ', EmptyParts::Drop);
        for (std::string& word : words) word = Replace(word, "@", folder.Path());
        EXPECT_EQ(RunProgram(words), 0) << line;
        return JsonValue::Parse(ContentOf(folder / "report"));
    }

    TemporaryFolder folder;
};

TEST_F(EmbeddedServer, StartsWhereTheDomainLeadsNowhereAndRemembersByItsFolder) {
    std::vector<std::pair<std::string, std::string>> runs = {
        {"", "player-1"},
        {"--set domain=Other.Example", "player-1"},
        {"--data @/a", "player-1"},
        {"--data @/a", "player-2"},
        {"--data @/b", "player-1"},
        {"--data @/b --set serverdata=@/a/server", "player-3"},
        {"--set server=none", ""},
        {"--set domain=example.com", ""},
        {"--set reachability=none", ""},
    };
    if (IsDevelopmentBuild) runs.emplace_back("--set domain=a.example --set host=api.a.example=127.0.0.1:1", "");
    for (const auto& [line, playerId] : runs) EXPECT_EQ(Play(line)["visitor"].Text(), playerId) << line;
}

TEST_F(EmbeddedServer, TheGameConnectsThenFetchesItsContentAndLogsNoErrorOnlineOrOffline) {
    namespace Http = Core::CommunicationServices::Http;
    const auto requestsOf = [&](const std::string& line) {
        std::vector<std::string> asked;
        Http::HttpReport::OnLoggedRequest().Subscribe(
            [&](const Http::HttpRequest& request, const std::shared_ptr<Http::IHttpResponse>&) {
                asked.push_back(request.Method() + " " + WebAddress::Parse(request.Url())->Path);
            });
        EXPECT_EQ(Play("--scene StartupScene --seconds 5 --data @/phone " + line)["errors"].AsInteger(), 0) << line;
        return asked;
    };
    std::vector<std::string> online = {"POST /players/login",
                                       "GET /players/player-1",
                                       "GET /player-summary/player-1/consent",
                                       "GET /player-summary/player-1/secret",
                                       "GET /player-summary/player-1/consent",
                                       "GET /time/now/utc",
                                       "GET /player-state/player-1",
                                       "GET /contentengine",
                                       "GET /player-state/player-1"};  // as the run opens
    // The terms that were accepted offline go to the server at once, and the account behind the start.
    std::vector<std::string> firstOnline = online;
    firstOnline.insert(firstOnline.begin() + 5, "PUT /player-summary/player-1/consent/terms-of-service");
    firstOnline.insert(firstOnline.end() - 2, "GET /player-state/player-1");
    firstOnline.insert(firstOnline.end() - 1, "PUT /player-state/player-1");

    EXPECT_THAT(requestsOf("--set server=none"), testing::Each("POST /players/login"));
    EXPECT_EQ(requestsOf(""), firstOnline);
    EXPECT_THAT(requestsOf("--set reachability=none"), testing::IsEmpty());
    online[0] = "PUT /session/player-1";
    EXPECT_EQ(requestsOf(""), online);
}

TEST_F(EmbeddedServer, HandsOutTheLiveOpsFolder) {
    std::ofstream(folder / "prices.json") << R"({"type": "prices", "payload": {}})";
    EXPECT_EQ(Play("--set liveops=@")["entries"].AsInteger(), 1);
}

TEST_F(EmbeddedServer, OneThatCannotStartSaysSoOnceAndLeavesItsFileAlone) {
    const std::string damaged(200, '?');
    std::ofstream(folder / "GameServer.sqlite") << damaged;
    const JsonValue report = Play("--set serverdata=@");
    EXPECT_TRUE(report["visitor"].IsNull());
    EXPECT_EQ(report["warnings"].AsInteger(), 1);
    EXPECT_EQ(report["errors"].AsInteger(), 0);
    EXPECT_EQ(ContentOf(folder / "GameServer.sqlite"), damaged);
}

}  // namespace
}  // namespace Veskar::App
