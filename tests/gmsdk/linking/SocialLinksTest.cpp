#include "engine/base/Format.h"
#include "gmsdk/linking/GmLinkConnector.h"
#include "gmsdk/transport/IGMConfigProvider.h"
#include "tests/support/gmsdk/RequestTable.h"

namespace Veskar::GameManager::Linking {
namespace {

using enum SocialNetwork;

const std::string k_loginType = "application/vnd.veskar.players.login.v1+json";
const std::string k_linkType = "application/vnd.veskar.players.social-link.v2+json";
const std::string k_listType = "application/vnd.veskar.players.social-list.v2+json";
const std::string k_linkPath = "/players/player-1/social-link/";
const SocialAuth k_signIn{"u", "t0k3n"};

/// The status is the `ResponseType`.
Task<CallEnd> EndOfChange(Task<GmResponse> call) {
    const GmResponse result = co_await call;
    co_return {result.response != ResponseType::Success, static_cast<int>(result.response), result.message};
}

RequestRow AsChange(RequestRow row, bool readsBody) {
    using enum BadAnswer;
    const auto failure = [](ResponseType type, const char* text) {
        return CallEnd{true, static_cast<int>(type), text};
    };
    row.Reply = R"({"links":[]})";
    row.ReadBack = "null";
    row.Otherwise = {{Offline, failure(ResponseType::Offline, "Offline")},
                     {HangUp, failure(ResponseType::NetworkError, "")}};
    for (const BadAnswer bad : {Unauthorised, NotFound, ServerError})
        row.Otherwise[bad] = failure(ResponseType::NetworkError, "refused");
    for (const BadAnswer harmless : {Empty, NotJson, BareNull, NullMembers}) row.Otherwise[harmless] = {};
    row.Otherwise[readsBody ? NotJson : BareNull] = {true, static_cast<int>(ResponseType::NetworkError)};
    return row;
}

struct SocialLinks : testing::Test {
    SocialLinks() {
        World.Server->On("GET", "/players/player-1",
                         Answer{200, R"({"player-id":"player-1","links":[
            {"rel":"social-networks","href":"h"}]})",
                                "application/vnd.veskar.players.player.v2+json"});
        World.Server->On("GET", "/players/player-1/social-links",
                         Answer{200, R"({"networks":[null,
            {"name":"facebook","is-linked":true},{"name":"apple"},{"name":"facebook-limited"},{"name":"google"},
            {"name":"google","is-linked":true},{"name":"pelmor"}]})",
                                k_listType});
        World.AllowAnyLog();
    }

    SdkWorld World;
    GMSocialService& Social = *World.Sdk->SocialService;
};

TEST_F(SocialLinks, RequestsTravelAsAgreedAndEndWhateverTheAnswer) {
    struct Case {
        SocialNetwork Network;
        std::string Name, Login, Link;
    };
    const Case cases[] = {
        {Facebook, "facebook", R"("user-id":"u","auth-token":"t0k3n")", R"({"auth-token":"t0k3n","user-id":"u"})"},
        {AppleID, "apple", R"("auth-token":"t0k3n")", R"({"auth-token":"t0k3n","user-id":"u"})"},
        {FacebookLimited, "facebook-limited", R"("user-id":"u","jwt-token":"t0k3n")",
         R"({"jwt-token":"t0k3n","user-id":"u"})"},
        {PlayGames, "google", R"("auth-code":"t0k3n")",
         R"({"social-platform":"google","auth-code":"t0k3n","user-id":null})"},
        {Pelmor, "pelmor", R"("jwt-token":"t0k3n")", R"({"jwt-token":"t0k3n","user-id":null})"}};

    const IGMConfigProvider& config = World.Sdk->GetConfigProvider();
    std::vector<RequestRow> logins, rows;
    for (const Case& test : cases) {
        logins.push_back(
            {[&](auto&) { return Ended(Social.SocialLogin(k_signIn, test.Network)); }, "POST /players/login",
             k_loginType, k_loginType,
             Format(R"({{{3},"game-code":"mirel","version":"{0}","platform":"{1}","social-platform":"{2}"}})",
                    config.ClientVersion(), VendorToPlatformString(config.Vendor()), test.Name, test.Login),
             R"({"player-id":"p","session-id":"i","session-secret":"s","session-token":"t"})"});
        rows.push_back(AsChange({[&](auto&) { return EndOfChange(Social.LinkSocial(k_signIn, test.Network)); },
                                 "PUT " + k_linkPath + test.Name, k_linkType, k_linkType, test.Link},
                                true));
    }
    rows.push_back(AsChange(
        {[&](auto&) { return EndOfChange(Social.UnlinkSocial(AppleID)); }, "DELETE " + k_linkPath + "apple"}, false));
    const RequestRow list{.Call = [&](auto&) { return Ended(Social.GetSocialLinks()); },
                          .Request = "GET /players/player-1/social-links",
                          .Accept = k_listType,
                          .Reply = R"({"networks":[{"id":"1","name":"apple","is-linked":true}]})"};
    World.Connect();
    CheckRequests(World, rows);
    SweepBadAnswers(World, rows);

    // These two send without asking whether the player is online.
    logins.push_back(list);
    for (RequestRow& row : logins) row.SendsOffline = row.IsHarmlessTwice = true;
    CheckRequests(World, logins);
    SweepBadAnswers(World, logins);
    EXPECT_GT(World.CountLogged("auth-code"), 0);
    EXPECT_EQ(World.CountLogged("t0k3n"), 0);
}

TEST_F(SocialLinks, ConnectingFetchesTheListAndAFailedFetchEmptiesIt) {
    EXPECT_EQ(World.Await(Social.LinkSocial(k_signIn, Facebook)).message, "Network unavailable: facebook");
    EXPECT_EQ(World.Server->RequestCount(), 0u);

    World.Connect();
    EXPECT_TRUE(Social.IsSocialNetworkLinked(Facebook));
    EXPECT_TRUE(Social.IsSocialLinkAvailable(PlayGames));
    EXPECT_FALSE(Social.IsSocialNetworkLinked(PlayGames));
    EXPECT_THROW(Social.SocialLogin(k_signIn, SocialNetwork{5}), ArgumentError);

    World.Server->On("GET", "/players/player-1/social-links", Answer{400});
    World.Server->On("PUT", k_linkPath + "apple", Answer{});
    EXPECT_EQ(World.Await(Social.LinkSocial(k_signIn, AppleID)).response, ResponseType::Success);
    EXPECT_FALSE(Social.IsSocialLinkAvailable(Facebook));
}

TEST_F(SocialLinks, AConnectorsFlagFollowsSuccessAloneAndOutlastsARenewal) {
    World.Connect();
    World.Server->Script("PUT", k_linkPath + "google", {{422}, {409}, {200, "", k_linkType}});
    World.Server->Script("DELETE", k_linkPath + "google", {{400}, {}});
    GmPlayGames connector(Social);
    EXPECT_EQ(World.Await(connector.Link(k_signIn)), ResponseType::UnprocessableEntity);
    EXPECT_EQ(World.Await(connector.Link(k_signIn)), ResponseType::NetworkError);
    EXPECT_FALSE(connector.LoadLinking());

    const Task<ResponseType> linking = GmPlayGames(Social).Link(k_signIn);
    EXPECT_EQ(World.Await(linking), ResponseType::Success);
    World.Await(World.Sdk->FetchNewAccessToken());
    EXPECT_EQ(World.Await(connector.Unlink()), ResponseType::NetworkError);
    EXPECT_TRUE(Social.AuthData()->PlayGamesLinked());
    EXPECT_FALSE(GmApple(Social).LoadLinking());

    EXPECT_EQ(World.Await(connector.Unlink()), ResponseType::Success);
    EXPECT_FALSE(connector.LoadLinking());
}

}  // namespace
}  // namespace Veskar::GameManager::Linking
