#include <filesystem>

#include <zlib.h>

#include "engine/device/TemporaryFolder.h"
#include "engine/net/WebRequest.h"
#include "standins/http/StandInServer.h"
#include "tests/support/Files.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

enum class Packing { Gzip = MAX_WBITS + 16, Zlib = MAX_WBITS, Bare = -MAX_WBITS };

std::string Packed(std::string text, Packing packing) {
    std::string packed(text.size() + 100, '\0');
    z_stream stream{.next_in = reinterpret_cast<Bytef*>(text.data()),
                    .avail_in = static_cast<uInt>(text.size()),
                    .next_out = reinterpret_cast<Bytef*>(packed.data()),
                    .avail_out = static_cast<uInt>(packed.size())};
    deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, static_cast<int>(packing), 8, Z_DEFAULT_STRATEGY);
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);
    return packed;
}

class WebRequestTest : public testing::Test {
protected:
    WebResponse Send(WebRequest request) { return World.Await(Web::Send(std::move(request))); }

    TestWorld World;
    StandInServer Server;
};

TEST_F(WebRequestTest, SendsWhatItWasGivenAndNothingOfItsOwn) {
    Server.On("PATCH", "/players/{id}", [](const ServedRequest& request) {
        return Answer{.Status = 201, .Body = request.Segments.at("id"), .Headers = {{"X-Tag", "a"}, {"x-tag", "b"}}};
    });
    const std::string body("raw\0bytes", 9);
    const WebResponse response = Send({.Method = "PATCH",
                                       .Address = Server.Address("/players/a%2Fb?filter[x]=1"),
                                       .Headers = {{"Z-First", "1"}, {"A-Second", ""}},
                                       .Body = body});

    EXPECT_EQ(response.Outcome, WebOutcome::Success);
    EXPECT_EQ(response.Status, 201);
    EXPECT_EQ(response.Body, "a/b");
    EXPECT_EQ(response.Headers.Find("X-TAG"), "a, b");

    const ServedRequest& seen = Server.Requests().at(0);
    EXPECT_EQ(seen.Query, "filter[x]=1");
    EXPECT_EQ(seen.Body, body);
    EXPECT_EQ(seen.Headers.Find("Host"), "api.example.com");
    std::string names;
    for (const auto& header : seen.Headers) names += header.first + " ";
    EXPECT_EQ(names, "Host Accept-Encoding Z-First A-Second Content-Length ");
}

TEST_F(WebRequestTest, LargeBodiesTravelBothWays) {
    Server.On("PUT", "/save", [](const ServedRequest& request) { return Answer{.Body = request.Body}; });
    const std::string large(3 << 20, 'x');
    EXPECT_TRUE(Send({.Method = "PUT", .Address = Server.Address("/save"), .Body = large}).Body == large);
    EXPECT_EQ(Send({.Method = "HEAD", .Address = Server.Address("/save")}).Status, 404);
}

TEST_F(WebRequestTest, WhateverTheServerDoesIsAnOutcome) {
    const std::string ok = "HTTP/1.1 200 OK\r\n";
    std::string endlessHeaders = ok;
    for (int i = 0; i < 400; ++i) endlessHeaders += "X-" + std::to_string(i) + ": " + std::string(1000, 'h') + "\r\n";

    using enum WebOutcome;
    const std::tuple<const char*, Answer, WebOutcome, int> cases[] = {
        {"slow", {.Body = "{}", .DelaySeconds = 0.1}, Success, 200},
        {"not modified", {.Status = 304}, Success, 304},
        {"bad request", {.Status = 400}, ProtocolError, 400},
        {"busy", {.Status = 503, .Body = "later"}, ProtocolError, 503},
        {"hangs up", Answer::HangUp(), ConnectionError, 0},
        {"silent", Answer::Silence(), ConnectionError, 0},
        {"cut", {.Body = "secret", .CutAfter = 2}, ConnectionError, 0},
        {"claims more", {.Body = "secret", .ClaimedLength = size_t{1} << 60}, ConnectionError, 0},
        {"no HTTP", {.Raw = "\x16\x03secret\n"}, ConnectionError, 0},
        {"bad chunk", {.Raw = ok + "Transfer-Encoding: chunked\r\n\r\nzz\r\n"}, ConnectionError, 0},
        {"bad zip", {.Body = "no gzip at all", .Headers = {{"Content-Encoding", "gzip"}}}, DataError, 0},
        {"too long", {.Body = std::string(2000, 'x')}, DataError, 0},
        {"endless headers", {.Raw = endlessHeaders, .Stalls = true}, DataError, 0},
        {"in circles", {.Status = 302, .Headers = {{"Location", "x?secret"}}}, ConnectionError, 0},
        {"to a file", {.Status = 302, .Headers = {{"Location", "file:///etc/passwd"}}}, ConnectionError, 0},
        {"to no TLS", {.Status = 302, .Headers = {{"Location", "http://api.example.com/y"}}}, ConnectionError, 0},
    };
    for (const auto& [name, answer, outcome, status] : cases) {
        Server.On("GET", "/x", answer);
        const int timeout = answer.Raw == "" ? 1 : 20;
        const WebResponse response =
            Send({.Address = Server.Address("/x?token=secret"), .TimeoutSeconds = timeout, .MaxBytes = 1000});
        EXPECT_EQ(response.Outcome, outcome) << name << ": " << response.ErrorText;
        EXPECT_EQ(response.Status, status) << name;
        EXPECT_EQ(response.Body, status == 0 ? "" : answer.Body) << name;
        EXPECT_EQ(response.ErrorText.empty(), outcome == Success) << name;
        EXPECT_THAT(response.ErrorText + World.LogText(), testing::Not(testing::HasSubstr("secret"))) << name;
    }
}

TEST_F(WebRequestTest, APackedBodyCountsOnlyWhenItIsWhole) {
    std::string text;
    for (int i = 0; i < 50'000; ++i) text += std::to_string(i * 7919);
    const std::string gzip = Packed(text, Packing::Gzip);
    const std::string bare = Packed(text, Packing::Bare);

    const std::tuple<const char*, const char*, std::string, std::optional<std::string>> cases[] = {
        {"gzip", "GZip", gzip, text},
        {"two streams", "gzip", gzip + Packed("!", Packing::Gzip), text + "!"},
        {"deflate", "deflate", Packed(text, Packing::Zlib), text},
        {"without header", "deflate", bare, text},
        {"half", "gzip", gzip.substr(0, gzip.size() / 2), std::nullopt},
        {"no checksum", "gzip", gzip.substr(0, gzip.size() - 8), std::nullopt},
        {"half without header", "deflate", bare.substr(0, bare.size() / 2), std::nullopt},
        {"swells too much", "gzip", Packed(std::string(2 << 20, 'x'), Packing::Gzip), std::nullopt},
        {"not asked for", "br", "anything", std::nullopt},
    };
    for (const auto& [name, encoding, body, plain] : cases) {
        Server.On("GET", "/x", {.Body = body, .Headers = {{"Content-Encoding", encoding}}});
        const WebResponse response = Send({.Address = Server.Address("/x"), .MaxBytes = 1 << 20});
        EXPECT_EQ(response.Outcome, plain ? WebOutcome::Success : WebOutcome::DataError) << name;
        EXPECT_TRUE(response.Body == plain.value_or("")) << name;
    }
}

TEST_F(WebRequestTest, WhatMustNotBeRepeatedTakesNoKeptConnection) {
    // The server hears nothing more on a connection that it has answered.
    Server.On("*", "/x", {.Raw = "HTTP/1.1 200 OK\r\nContent-Length: 0\r\n\r\n", .Stalls = true});
    for (const char* method : {"GET", "POST", "PUT", "PATCH", "DELETE"})
        EXPECT_EQ(Send({.Method = method, .Address = Server.Address("/x"), .TimeoutSeconds = 10}).Status, 200)
            << method;
    EXPECT_EQ(Server.RequestCount(), 5u);
}

TEST_F(WebRequestTest, TellsWhetherTheServerCanHaveActed) {
    Network::Settings().Hosts["closed.example.com"] = {"127.0.0.1", 1};
    Server.On("POST", "/cut", Answer::HangUp());
    Server.On("POST", "/moved", {.Status = 303, .Headers = {{"Location", "//closed.example.com/"}}});
    Server.On("POST", "/away", {.Status = 303, .Headers = {{"Location", "//nowhere.example.com/"}}});
    const std::pair<std::string, bool> cases[] = {{"https://closed.example.com/", true},
                                                  {"https://nowhere.example.com/", true},
                                                  {Server.Address("/cut"), false},
                                                  {Server.Address("/moved"), false},
                                                  {Server.Address("/away"), false}};
    for (const auto& [address, wasNeverSent] : cases) {
        const WebResponse response = Send({.Method = "POST", .Address = address, .Body = "order"});
        EXPECT_EQ(response.Outcome, WebOutcome::ConnectionError) << address;
        EXPECT_EQ(response.WasNeverSent, wasNeverSent) << address;
    }
}

TEST_F(WebRequestTest, RedirectsKeepCredentialsOnTheirHost) {
    Server.Serve("cdn.example.com");
    Server.On("POST", "/a/start", {.Status = 307, .Headers = {{"Location", "next"}}});
    Server.On("POST", "/a/next", {.Status = 303, .Headers = {{"Location", "//cdn.example.com/end"}}});
    Server.On("GET", "/end", {.Body = "here"});

    const WebResponse response = Send(
        {.Method = "POST", .Address = Server.Address("/a/start"), .Headers = {{"Authorization", "key"}}, .Body = "b"});
    EXPECT_EQ(response.Body, "here");
    ASSERT_EQ(Server.Requests().size(), 3u);
    EXPECT_EQ(Server.Requests()[1].Body, "b");
    EXPECT_EQ(Server.Requests()[1].Headers.Find("Authorization"), "key");
    EXPECT_EQ(Server.Requests()[2].Headers.Find("Authorization"), std::nullopt);
}

TEST_F(WebRequestTest, OnlyARequestThatCannotBeBuiltThrows) {
    const std::string address = Server.Address("/");
    for (const WebRequest& request : {WebRequest{},
                                      {.Address = "ftp://api.example.com/"},
                                      {.Method = "GET /other", .Address = address},
                                      {.Address = address, .TimeoutSeconds = -1},
                                      {.Address = address, .Headers = {{"A", "b\r\nC: d"}}},
                                      {.Address = address, .Headers = {{"A: b", "c"}}}})
        EXPECT_THROW(Web::Send(request), ArgumentError);

    EXPECT_EQ(Web::Send({.Address = "https://example.org/"}).Result().Outcome, WebOutcome::ConnectionError);
}

TEST_F(WebRequestTest, AcceptsOnlyAGoodCertificate) {
    using enum Certificate;
    for (const Certificate certificate : {Good, SelfSigned, Expired, OfAnotherHost}) {
        const StandInServer secure("safe" + std::to_string(static_cast<int>(certificate)) + ".example.com",
                                   certificate);
        const WebResponse response = Send({.Address = secure.Address("/")});
        EXPECT_EQ(response.Status, certificate == Good ? 404 : 0) << response.ErrorText;
        EXPECT_EQ(secure.Requests().size(), certificate == Good ? 1u : 0u);
    }
}

TEST_F(WebRequestTest, AFileAppearsWholeOrNotAtAll) {
    const TemporaryFolder folder;
    const std::string pack(100'000, 'p');
    Server.Script("GET", "/pack",
                  {{.Body = pack, .CutAfter = 25'000, .Stalls = true},
                   {.Body = pack, .CutAfter = 10},
                   {.Status = 500, .Body = "sorry"},
                   {.Body = pack}});
    const WebRequest request{.Address = Server.Address("/pack"),
                             .ToFile = folder / "packs/one.zip",
                             .Progress = std::make_shared<WebProgress>()};

    const CancellationSource abort;
    const Task<WebResponse> stalled = Web::Send(request, abort.Token());
    ASSERT_TRUE(World.RunUntil([&] { return request.Progress->Bytes == 25'000; }));
    EXPECT_EQ(request.Progress->Fraction(), 0.25f);
    abort.Cancel();
    EXPECT_EQ(stalled.Result().Outcome, WebOutcome::ConnectionError);
    EXPECT_TRUE(std::filesystem::is_empty(folder / "packs"));
    EXPECT_TRUE(World.RunUntil([&] { return Server.OpenConnectionCount() == 0; }));

    EXPECT_EQ(Send(request).Outcome, WebOutcome::ConnectionError);
    EXPECT_EQ(Send(request).Body, "sorry");
    EXPECT_TRUE(std::filesystem::is_empty(folder / "packs"));

    EXPECT_EQ(Send(request).Outcome, WebOutcome::Success);
    EXPECT_EQ(std::filesystem::file_size(request.ToFile), pack.size());
}

TEST_F(WebRequestTest, TwoDownloadsToOnePathKeepOutOfEachOthersWay) {
    const TemporaryFolder folder;
    const std::string pack(100'000, 'p');
    Server.On("GET", "/late", {.Body = pack, .DelaySeconds = 0.2});
    Server.On("GET", "/cut", {.Body = std::string(400'000, 'c'), .CutAfter = 200'000});

    const Task<WebResponse> late = Web::Send({.Address = Server.Address("/late"), .ToFile = folder / "one.zip"});
    EXPECT_EQ(Send({.Address = Server.Address("/cut"), .ToFile = folder / "one.zip"}).Outcome,
              WebOutcome::ConnectionError);
    EXPECT_EQ(World.Await(late).Outcome, WebOutcome::Success);
    EXPECT_TRUE(ContentOf(folder / "one.zip") == pack);
}

TEST_F(WebRequestTest, QuittingLeavesNoPartOfADownload) {
    const TemporaryFolder folder;
    Server.On("GET", "/pack", Answer::Silence());
    Web::Send({.Address = Server.Address("/pack"), .ToFile = folder / "one.zip"});
    ASSERT_TRUE(World.RunUntil([&] { return !Server.Requests().empty(); }));
    World.Quit();
    EXPECT_TRUE(std::filesystem::is_empty(folder.Path()));
}

}  // namespace
}  // namespace Orvane
