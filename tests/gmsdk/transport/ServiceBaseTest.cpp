/*
 * Exercises the transport layer beneath the SDK's services: how a route becomes an HTTP request,
 * when it is sent again, when the session is renewed, and how the answer becomes a typed record or
 * a cache entry. The fixture wires authenticator, connectivity and dispatcher to a ServiceBase by
 * hand. PrizeRoute() and Send() carry a route built on the spot, while GetState() goes through the
 * registered route whose answers feed the cache. Renewal is faked by a counter, so the token in a
 * sent header tells how many renewals came before it.
 */
#include "engine/base/Tasks.h"
#include "engine/device/TemporaryFolder.h"
#include "gmsdk/transport/DataStore.h"
#include "gmsdk/transport/GMConfig.h"
#include "gmsdk/transport/RouteDispatcher.h"
#include "gmsdk/transport/Sequencer.h"
#include "gmsdk/transport/ServiceBase.h"
#include "services/connectivityservice/ConnectivityService.h"
#include "services/files/FileSystem.h"
#include "standins/http/StandInServer.h"
#include "tests/services/OnlineWorld.h"

namespace Veskar::GameManager {
namespace {

using testing::HasSubstr;
using testing::Not;

constexpr const char* k_parsingMessage =
    "An error occurred parsing the provided JSON. Look at the console for more details";

// The null record is dropped, so the first error is the one with clientCode 8, and its null fields
// must not make it unreadable.
constexpr const char* k_errorsWithNulls = R"({"errors":[null,{"clientCode":8,"detail":null,"status":null}]})";

struct Prize : BaseResponseWithErrors<Prize> {
    int coins = 0;
    std::vector<GenericLink> links;
    ORVANE_MEMBERS(Prize, (), coins, links)
};

/// The transport alone, with a session that lasts an hour and whose renewal only changes the token.
struct Transport : testing::Test {
    Transport() {
        auth->SetSessionToken("token-0");
        // An hour is far beyond the renewal margin of half a minute, so a renewal happens here
        // when the server answers 401, not ahead of sending.
        auth->SetSessionExpiry(Clock::UtcNow().AddHours(1));
        auth->ReauthFunc = [this] {
            // Counts and renames in one step: the first renewal gives token-1, the next token-2.
            // The expiry stays as it was.
            auth->SetSessionToken("token-" + std::to_string(++renewals));
            return CompletedTask(ResponseType::Success);
        };
        dispatcher.RouteList().Add(RouteKeys::GetPlayerState, MethodType::GET, "/state", AuthType::SessionAuth,
                                   {PlayerStateGetModel::AcceptHeader});
    }

    RouteDefinition::Builder PrizeRoute(MethodType method = MethodType::GET) {
        return base.Route(RouteKeys::Unused, method, "/prize").AddAcceptHeaders({"application/json"});
    }
    Prize Send(const RouteDefinition::Builder& route) {
        return world.Await(base.PerformManagedRoute<Prize>(route.Build()));
    }
    ResponseLinks GetState(Answer answer) {
        server.On("GET", "/state", answer);
        return world.Await(base.PerformManagedRoute(RouteKeys::GetPlayerState));
    }
    // Looks at the last request received, which after retries is the final try. At least one
    // request must have arrived, since back() needs a non-empty list.
    std::optional<std::string> SentHeader(const char* name) { return server.Requests().back().Headers.Find(name); }

    // Members are built from top to bottom, and later ones are made from earlier ones: files needs
    // folder, dispatcher needs auth and connectivity, base needs dispatcher and cache.
    OnlineWorld world;
    StandInServer server;
    TemporaryFolder folder;
    std::shared_ptr<Core::FileManagement::IFileSystem> files =
        std::make_shared<Core::FileManagement::UnencryptedFileSystem>(folder.Path());
    std::shared_ptr<Core::ConnectivityService::ConnectivityService> connectivity =
        std::make_shared<Core::ConnectivityService::ConnectivityService>(files, files);
    std::shared_ptr<GMCAuthenticator> auth = std::make_shared<GMCAuthenticator>(nullptr, GMConfig());
    RouteDispatcher dispatcher{auth, connectivity,
                               std::make_shared<SequencerFactory>(std::make_shared<Http::OrvaneHttpRequestProvider>()),
                               Routes("example.com")};
    DataStore cache;
    ServiceBase base{dispatcher, cache};
    int renewals = 0;
};

}  // namespace

TEST_F(Transport, SendsWhatTheRouteSaysAndReadsTheRecord) {
    server.On("PUT", "/codes/{code}/claim", Answer{.Body = R"({"coins": 7})", .Headers = {{"X-Note", "hello"}}});
    const Prize prize = Send(base.Route(RouteKeys::PutClaimPromoCode, MethodType::PUT)
                                 .WithUrl("https://api.example.com:8443" + PathOf("/codes/{0}/claim#top", "a/../b?c"))
                                 .AddAcceptHeaders({"text/a", "application/json"})
                                 .WithOutboundContentType("text/b")
                                 .AddHeaders({{"If-Match", "\"3\""}})
                                 .WithBody("{}"));

    EXPECT_FALSE(prize.WasError);
    EXPECT_EQ(prize.coins, 7);
    EXPECT_EQ(prize.StatusCode, 200);
    EXPECT_EQ(prize.Headers.Find("X-Note"), "hello");
    // The slashes, dots and question mark of the code were escaped, so it arrives as one path
    // segment and comes back intact rather than changing the path.
    EXPECT_EQ(server.Requests().back().Segments.at("code"), "a/../b?c");
    EXPECT_EQ(server.Requests().back().Body, "{}");
    EXPECT_EQ(SentHeader("Host"), "api.example.com");
    EXPECT_EQ(SentHeader("Accept"), "text/a, application/json");
    EXPECT_EQ(SentHeader("Content-Type"), "text/b");
    EXPECT_EQ(SentHeader("If-Match"), "\"3\"");
    EXPECT_EQ(SentHeader("Authorization"), "Bearer token-0");
    EXPECT_EQ(SentHeader("X-Game-Code"), "mirel");
}

TEST_F(Transport, ACopiedRouteKeepsItsHeadersButNotItsOutboundType) {
    server.On("POST", "/prize", Answer{});
    const RouteDefinition route = PrizeRoute(MethodType::POST)
                                      .WithAddAcceptAndContentTypeHeaders(false)
                                      .WithOutboundContentType("text/b")
                                      .AddHeaders({{"X-scale", "x2"}})
                                      .WithBody("old")
                                      .Build();

    world.Await(base.PerformManagedRoute<Prize>(route));
    // The route was built with these headers switched off, yet the plain call sends Accept:
    // neither that switch nor the outbound content type is taken over from the route.
    EXPECT_EQ(SentHeader("Accept"), "application/json");
    EXPECT_NE(SentHeader("Content-Type"), "text/b");

    // This overload gives type, body, headers and switch anew. The last argument, false,
    // suppresses both Accept and text/c, while the new header joins those of the route.
    world.Await(base.PerformManagedRoute<Prize>(route, 5, "text/c", "new", {{"Accept-Language", "en"}}, false));
    EXPECT_EQ(server.Requests().back().Body, "new");
    EXPECT_NE(SentHeader("Accept"), "application/json");
    EXPECT_NE(SentHeader("Content-Type"), "text/c");
    EXPECT_EQ(SentHeader("X-scale"), "x2");
    EXPECT_EQ(SentHeader("Accept-Language"), "en");
}

TEST_F(Transport, ARequestOfTheCallersOwnKeepsItsHeadersAndSignsEachTry) {
    struct Signature : Http::Middleware::IHttpMiddleware {
        void PrepareRequest(Http::HttpRequest& request) override {
            request.Headers().Set("X-Signature", std::to_string(++Tries));
        }
        int Tries = 0;
    };
    Http::HttpRequestBuilder own;
    own.AddHeader("X-Studio", "ours").AddHeader("Accept", "text/old").AttachMiddleware(std::make_shared<Signature>());
    server.Script("GET", "/prize", {{.Status = 408}, {}});

    EXPECT_FALSE(Send(PrizeRoute().WithHttpRequestBuilder(std::move(own))).WasError);
    EXPECT_EQ(SentHeader("X-Studio"), "ours");
    EXPECT_EQ(SentHeader("Accept"), "application/json");
    // The 408 leads to a second try, and a signature of 2 shows that the middleware ran again for
    // it instead of the first headers being reused.
    EXPECT_EQ(SentHeader("X-Signature"), "2");
    EXPECT_EQ(SentHeader("Authorization"), "Bearer token-0");
}

TEST_F(Transport, TriesAgainWhatMayPassAndRenewsOnce) {
    world.ExpectWarning("will retry");
    // A request is sent at most three times. Statuses listed as expected end it at once, as does
    // 409, and a 401 is followed by one renewal and one more send. In {404, 404, 401} the 401
    // comes on the third send, so no try is left for a renewal and it is returned as it is.
    const struct {
        std::vector<int> Statuses;  // 0: hangs up
        std::vector<int> Expected;
        std::size_t Sends;
        int Renewals;
        int Result;
    } cases[] = {
        {{503}, {}, 3, 0, 503},      {{502}, {502}, 1, 0, 502},      {{404}, {}, 3, 0, 404},
        {{404}, {404}, 1, 0, 404},   {{408, 0, 200}, {}, 3, 0, 200}, {{409}, {}, 1, 0, 409},
        {{401, 200}, {}, 2, 1, 200}, {{401}, {401}, 2, 1, 401},      {{404, 404, 401}, {}, 3, 0, 401},
    };
    for (const auto& [statuses, expected, sends, renewed, result] : cases) {
        SCOPED_TRACE(Join(statuses, " "));
        std::vector<Answer> answers;
        for (const int status : statuses) answers.push_back(status ? Answer{.Status = status} : Answer::HangUp());
        // When the request is sent more often than there are answers, the last one repeats: a lone
        // 503 is returned three times.
        server.Script("GET", "/prize", answers);
        const std::size_t before = server.Requests().size();
        const int renewalsBefore = renewals;

        EXPECT_EQ(Send(PrizeRoute().AddExpectedErrors(expected)).StatusCode, result);
        EXPECT_EQ(server.Requests().size() - before, sends);
        EXPECT_EQ(renewals - renewalsBefore, renewed);
        EXPECT_EQ(SentHeader("Authorization"), "Bearer token-" + std::to_string(renewals));
    }
    // Three sends of 503 give two lines, as no retry is announced after the last.
    EXPECT_EQ(world.CountLogged("Received response 503, will retry"), 2);
    EXPECT_THAT(world.LogText(), Not(HasSubstr("token-0")));
}

TEST_F(Transport, PausesDoubleAndAServerThatHangsUpMeansOffline) {
    std::vector<double> times;
    server.On("GET", "/prize", [&](const ServedRequest&) {
        times.push_back(Clock::UnscaledTime());
        return Answer::HangUp();
    });
    EXPECT_TRUE(Send(PrizeRoute()).WasUnanswered());
    ASSERT_EQ(times.size(), 3u);
    EXPECT_GE(times[1] - times[0], 0.5);
    EXPECT_GE(times[2] - times[1], 1.0);
    EXPECT_FALSE(connectivity->ConnectionStatus());
}

TEST_F(Transport, RenewsHalfAMinuteBeforeTheEndInEveryTimeZone) {
    for (const int hours : {-8, 0, 9}) {
        TimeZone::SetFixedOffset(TimeSpan::FromHours(hours));
        // One second to either side of the 30-second margin: 29 must renew and 31 must not.
        for (const int seconds : {29, 31}) {
            const DateTime end = Clock::UtcNow().AddSeconds(seconds);
            // The same instant written as UTC, as local time and as local time without a zone. The
            // last has to be read as local: at +9, taking it for UTC would put the end nine hours
            // too late.
            for (const DateTime told : {end, end.ToLocal(), end.ToLocal().WithKind(DateTimeKind::Unqualified)}) {
                auth->SetSessionExpiry(*DateTime::Parse(told.ToString()));
                renewals = 0;
                // These two must not renew, so the count can reach 1 only through SessionAuth.
                auth->TriggerReauthIfNecessary(AuthType::NoAuth);
                auth->TriggerReauthIfNecessary(AuthType::NewSession);
                auth->TriggerReauthIfNecessary(AuthType::SessionAuth);
                EXPECT_EQ(renewals, seconds < 30) << told.ToString() << " at " << hours;
            }
        }
    }
}

TEST_F(Transport, WhatCannotBeSentIsAnErrorAnswerWithoutTraffic) {
    world.ExpectError("Missing URL Exception follows");
    world.ExpectError("Network Error Exception follows");
    world.ExpectError("No Route available");
    world.ExpectError("Error performing network request");
    EXPECT_EQ(world.Await(base.PerformManagedRoute(RouteKeys::GetPlayer)).ErrorMessage,
              "No Route available for key GetPlayer");
    EXPECT_TRUE(Send(PrizeRoute().WithUrl("no address")).WasError);
    EXPECT_EQ(Send(PrizeRoute().WithAuth(AuthType::NewSession)).ErrorMessage,
              "Attempting to perform new session auth with no sessionId or sessionSecret");
    // Cleared last, so that the failures above cannot be put down to a missing token.
    auth->SetSessionToken(std::nullopt);
    EXPECT_EQ(Send(PrizeRoute()).ErrorMessage, "Attempting to perform authenticated request with no SessionToken");
    EXPECT_TRUE(server.Requests().empty());
}

TEST_F(Transport, ATypedCallEndsWithAValueWhateverTheBody) {
    world.ExpectError("Deserialisation failed! Malformed data!");
    world.ExpectError("Data validation failed!Malformed data!");
    world.ExpectError("included Content-Type 'text/plain'");
    world.ExpectWarning("Unused had body but did not declare a content type");
    world.ExpectWarning("Dropped a null record: errors[0]");
    const struct {
        Answer Given;
        int Status;
        std::string Error;
        int Coins = 0;
        int ClientCode = -1;
    } cases[] = {
        {{.Body = ""}, 200, ""},
        {{.Body = "null"}, 200, ""},
        {{.Body = R"({"coins": 1})", .ContentType = "text/plain"}, 200, "", 1},
        {{.Body = R"({"coins": 2})", .ContentType = ""}, 200, "", 2},
        {{.Body = R"({"coins": 3, "note": "hush)"}, 0, k_parsingMessage},
        {{.Body = R"({"coins": 4, "token": "hush", "links": [{"rel": "self"}]})"}, 0, k_parsingMessage},
        {{.Status = 422, .Body = R"({"errors":[{"clientCode":7}]})"}, 422, R"({"errors":[{"clientCode":7}]})", 0, 7},
        {{.Status = 409, .Body = k_errorsWithNulls}, 409, k_errorsWithNulls, 0, 8},
        {{.Status = 403, .Body = "<p>hush</p>"}, 403, "<p>hush</p>"},
    };
    // An unreadable body turns a 200 into status 0 with a fixed message, and coins stays 0
    // although the text said 3 or 4. An error status keeps its number and its raw body as the
    // message. A wrong or absent content type is logged, but the record is still read.
    for (const auto& [given, status, error, coins, clientCode] : cases) {
        SCOPED_TRACE(given.Body);
        server.On("GET", "/prize", given);
        const Prize prize = Send(PrizeRoute());
        EXPECT_EQ(prize.WasError, !error.empty());
        EXPECT_EQ(prize.StatusCode, status);
        EXPECT_EQ(prize.ErrorMessage, error);
        EXPECT_EQ(prize.coins, coins);
        EXPECT_EQ(prize.GetFirstError() ? prize.GetFirstError()->clientCode : -1, clientCode);
        EXPECT_EQ(DataResponse(true, prize).Data, error.empty());
        // The raw 403 body with its "hush" is kept in ErrorMessage, so the text meant for logs has
        // to leave it out.
        EXPECT_THAT(prize.ErrorForLog(), Not(HasSubstr("hush")));
    }
    EXPECT_THAT(world.LogText(), Not(HasSubstr("hush")));
}

TEST_F(Transport, TheCacheTakesOnlyWhatItCanRead) {
    world.AllowAnyLog();
    // The last_modified in save names no zone and is read as local: 01:01:40 at +1 is 00:01:40
    // UTC, which gives the 100 seconds checked below.
    TimeZone::SetFixedOffset(TimeSpan::FromHours(1));
    const std::string type = PlayerStateGetModel::AcceptHeader;
    const std::string save = R"({"data": {"level": 3}, "last_modified": "1970-01-01T01:01:40"})";

    // No content type is declared, so the answer is filed under the type the route asked for. The
    // quotes around the tag are stripped.
    EXPECT_EQ(GetState({.Body = save, .ContentType = "", .Headers = {{"Etag", "\"a\""}}}).CachedAs, type);
    EXPECT_EQ(cache.PlayerStateEtag, "a");
    EXPECT_EQ(cache.PlayerStateUpdatedAt, 100u);

    const WebHeaders newTag = {{"ETag", "\"b\""}};
    const struct {
        Answer Given;
        bool IsError;
    } useless[] = {
        {{.Body = "{}", .ContentType = type + "; charset=utf-8", .Headers = newTag}, false},
        {{.Body = "{", .ContentType = type, .Headers = newTag}, false},
        {{.Body = R"({"links": [{"rel": "self"}]})", .ContentType = type, .Headers = newTag}, false},
        {{.Body = "null", .ContentType = type, .Headers = newTag}, true},
        {{.Status = 412, .Body = "{}", .ContentType = type, .Headers = newTag}, true},
        {{.ContentType = type, .Headers = {{"ETag", "W/unquoted"}}}, false},
    };
    for (const auto& [given, isError] : useless) {
        SCOPED_TRACE(given.Body);
        const ResponseLinks response = GetState(given);
        EXPECT_EQ(response.WasError, isError);
        EXPECT_TRUE(response.links.empty() && response.CachedAs.empty());
        EXPECT_EQ(cache.PlayerStateEtag, "a");
    }

    GetState(
        {.Status = 204, .ContentType = type, .Headers = {{"ETag", "\"c\""}, {"LastModified", "1970-01-01T00:03:20Z"}}});
    // A 204 brings no new state but refreshes tag and time: 00:03:20 is 200 seconds, and the level
    // 3 read earlier is still there.
    EXPECT_EQ(cache.PlayerStateEtag, "c");
    EXPECT_EQ(cache.PlayerStateUpdatedAt, 200u);
    EXPECT_EQ(cache.PlayerState->data["level"].AsInteger(), 3);
}

}  // namespace Veskar::GameManager
