/*
 * Drives tables of request rows against the scripted server and compares both what arrived there
 * and how the calls ended. `CheckRequests` and `SweepBadAnswers` leave the sending to `Play`,
 * which scripts one fixed answer and gathers the requests that came in for it. `SweepBadDays`
 * installs a handler with a memory instead, since its answers depend on what was sent before. The
 * expected ends and numbers of tries are derived from the row itself.
 */
#include "tests/support/gmsdk/RequestTable.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "gmsdk/transport/IGMConfigProvider.h"
#include "services/connectivityservice/ConnectivityService.h"

namespace Veskar::GameManager {
namespace {

using Core::ConnectivityService::ConnectivityOverrideStates;

struct Exchange {
    CallEnd End;
    std::vector<ServedRequest> Requests;  // those to the row's own route
};

// Shared between the handler on the server and the checks after the calls; `FirstToken` stays
// empty until the first request arrives.
struct BadDay {
    std::string FirstToken;
    int Acts = 0;  // of the server
};

struct BadCase {
    BadAnswer Kind;
    const char* Name;
    Answer Given;
    int Status;  // that the call ends with
    std::size_t Tries;
};

Exchange Play(SdkWorld& world, const RequestRow& row, Answer answer) {
    const auto [method, path] = TargetOf(row);
    // The answer takes on the type that the row accepts, so a row without `Accept` keeps the
    // answer's own default.
    if (!row.Accept.empty()) answer.ContentType = row.Accept;
    world.Server->On(method, path, answer);

    // The server's list runs on through the life of the world, so only what is added after this
    // count belongs to the call. If 4 requests were there and the call adds 3, one of them a
    // renewal of the session, 2 are kept.
    const std::size_t before = world.Server->Requests().size();
    Exchange exchange{world.Await(row.Call(*world.Sdk))};
    const auto& all = world.Server->Requests();
    std::copy_if(all.begin() + before, all.end(), std::back_inserter(exchange.Requests),
                 [&method, &path](const auto& request) { return request.Method == method && request.Path == path; });
    return exchange;
}

// Compares by the shape of `part`: an object may have further members in `whole`, at any depth,
// but a list must match in length and order. So {"a":1} holds in {"a":1,"b":2}, while [1] does not
// hold in [1,2].
bool Holds(const JsonValue& whole, const JsonValue& part) {
    if (part.IsArray()) return whole.IsArray() && std::ranges::equal(whole.Elements(), part.Elements(), Holds);
    if (!part.IsObject()) return whole == part;
    return whole.IsObject() && std::ranges::all_of(part.Members(), [&](const JsonValue::Member& member) {
               return Holds(whole[member.Name], member.Value);
           });
}

/// After a good answer.
void ExpectSuccess(const RequestRow& row, const CallEnd& end) {
    EXPECT_FALSE(end.WasError) << end.Message.value_or("");
    // An expectation that parses to null leaves the record uncompared, and the check is then only
    // that the call did not fail.
    const JsonValue expected = JsonValue::Parse(row.ReadBack.value_or(row.Reply));
    EXPECT_TRUE(expected.IsNull() || Holds(end.Record, expected)) << end.Record.ToJson();
}

std::string WithNullMembers(const std::string& json) {
    const JsonValue reply = JsonValue::Parse(json);
    JsonValue nulls = JsonValue::Object();
    for (const JsonValue::Member& member : reply.Members()) nulls.Set(member.Name, nullptr);
    return nulls.ToJson();
}

// Mirrors when the SDK may send again without knowing whether the server has acted. A PUT counts
// only if it has a body: "PUT /board" without one is tried once, unless its row sets the flag.
bool IsHarmlessTwice(const RequestRow& row) {
    const bool putsDocument = row.Request.starts_with("PUT ") && !row.Body.empty();
    return row.IsHarmlessTwice || putsDocument || row.Request.starts_with("GET ");
}

std::vector<BadCase> BadCasesOf(const RequestRow& row) {
    const auto tries = [&](int status) {
        // A 404 is tried again even for a POST, but a status in `ExpectedErrors` ends the call at
        // once. A GET thus expects 3 tries of a 500, a POST 1.
        const bool isRepeated = status == 404 || IsHarmlessTwice(row);
        return isRepeated && std::ranges::count(row.ExpectedErrors, status) == 0 ? 3u : 1u;
    };
    // A 401 expects 2 tries for any row: the first, and one more after the session is renewed. The
    // renewal has its own route and is not counted.
    return {{BadAnswer::Offline, "offline", {}, 0, 0},
            {BadAnswer::HangUp, "hang-up", Answer::HangUp(), 0, tries(0)},
            {BadAnswer::Unauthorised, "401", {.Status = 401, .Body = "refused"}, 401, 2},
            {BadAnswer::NotFound, "404", {.Status = 404, .Body = "refused"}, 404, tries(404)},
            {BadAnswer::ServerError, "500", {.Status = 500, .Body = "refused"}, 500, tries(500)},
            {BadAnswer::Empty, "empty", {}, 200, 1},
            {BadAnswer::NotJson, "not JSON", {.Body = "<html>"}, 200, 1},
            {BadAnswer::BareNull, "null", {.Body = "null"}, 200, 1},
            {BadAnswer::NullMembers, "null members", {.Body = WithNullMembers(row.Reply)}, 200, 1}};
}

// The order of the cases decides: a row's own entry in `Otherwise` wins over the general rules,
// and an unreadable answer must be sorted out before its status of 200 would make it a success.
CallEnd ExpectedEnd(const RequestRow& row, const BadCase& bad) {
    if (row.Otherwise.contains(bad.Kind)) return row.Otherwise.at(bad.Kind);
    if (bad.Kind == BadAnswer::Offline) return {true, 0, row.OfflineMessage};
    if (std::ranges::count(row.Unreadable, bad.Kind) > 0)
        return {true, 0, "An error occurred parsing the provided JSON. Look at the console for more details"};
    return bad.Status == 200 ? CallEnd{false, 200, ""} : CallEnd{true, bad.Status, bad.Given.Body};
}

}  // namespace

std::pair<std::string, std::string> TargetOf(const RequestRow& row) {
    const auto [method, address] = SplitOnce(row.Request, ' ');
    return {std::string(method), std::string(SplitOnce(address, '?').first)};
}

void CheckRequests(SdkWorld& world, const std::vector<RequestRow>& rows) {
    for (const RequestRow& row : rows) {
        SCOPED_TRACE(row.Request);
        const auto [end, requests] = Play(world, row, {.Body = row.Reply});
        ExpectSuccess(row, end);
        EXPECT_EQ(requests.size(), 1u);
        // The check above does not stop the test when it fails, and `front` must not be called on
        // an empty list.
        if (requests.empty()) continue;

        const ServedRequest& sent = requests.front();
        EXPECT_EQ(sent.Method + " " + sent.Path + (sent.Query.empty() ? "" : "?" + sent.Query), row.Request);
        EXPECT_EQ(sent.Headers.Find("Accept").value_or(""), row.Accept);
        EXPECT_EQ(sent.Headers.Find("Content-Type").value_or(""), row.ContentType);
        EXPECT_THAT(sent.Headers.Find("Authorization").value_or(""), testing::StartsWith("Bearer "));
        EXPECT_EQ(sent.Headers.Find("X-Game-Code"), world.Sdk->GetConfigProvider().GameCode());
        for (const auto& [name, value] : row.Headers) EXPECT_EQ(sent.Headers.Find(name), value);
        EXPECT_EQ(sent.Body, row.Body);
    }
}

void SweepBadAnswers(SdkWorld& world, const std::vector<RequestRow>& rows) {
    world.AllowAnyLog();
    for (const RequestRow& row : rows) {
        for (const BadCase& bad : BadCasesOf(row)) {
            if (bad.Kind == BadAnswer::Offline && row.SendsOffline) continue;

            SCOPED_TRACE(row.Request + ", " + bad.Name);
            // The override outlasts a case, so it is set each time; otherwise the cases after the
            // offline one would send nothing.
            world.Connectivity->ConnectivityOverrideState = bad.Kind == BadAnswer::Offline
                                                                ? ConnectivityOverrideStates::OverrideToUnconnected
                                                                : ConnectivityOverrideStates::OverrideToConnected;
            const auto [end, requests] = Play(world, row, bad.Given);
            const CallEnd expected = ExpectedEnd(row, bad);
            EXPECT_EQ(requests.size(), bad.Tries);
            EXPECT_EQ(end.WasError, expected.WasError);
            EXPECT_EQ(end.StatusCode, expected.StatusCode);
            if (end.Message && expected.Message) EXPECT_EQ(end.Message, expected.Message);
            EXPECT_TRUE(expected.Record.IsNull() || Holds(end.Record, expected.Record)) << end.Record.ToJson();
        }
    }
}

void SweepBadDays(SdkWorld& world, const std::vector<RequestRow>& rows) {
    constexpr int k_calls = 2;
    world.AllowAnyLog();
    world.Connectivity->ConnectivityOverrideState = ConnectivityOverrideStates::OverrideToConnected;
    for (const RequestRow& row : rows) {
        for (const bool isAnswerLost : {false, true}) {
            SCOPED_TRACE(row.Request + (isAnswerLost ? ", answer lost" : ", token expired"));
            const auto served = std::make_shared<BadDay>();
            const auto [method, path] = TargetOf(row);
            // The handler stays on the server after this pass, so it holds copies of what it needs
            // and shares `served` instead of referring to locals.
            world.Server->On(method, path, [=](const ServedRequest& request) {
                const std::string token = request.Headers.Find("Authorization").value_or("");
                if (served->FirstToken.empty()) served->FirstToken = token;
                // Whoever still bears the first token is refused before `Acts` is raised, so a
                // refused request does not count as done.
                if (!isAnswerLost && token == served->FirstToken) return Answer{.Status = 401};
                // The count stands first in the condition so that it also rises when no answer is
                // lost. With two calls, acts 1 and 2 hang up and later ones are answered.
                if (++served->Acts <= k_calls && isAnswerLost) return Answer::HangUp();
                Answer answer{.Body = row.Reply, .ContentType = ""};
                if (!row.Accept.empty()) answer.Headers.Set("content-type", row.Accept);
                return answer;
            });

            const int renewals = world.Server->RequestCount("PUT", "/session/{id}");
            std::vector<Task<CallEnd>> calls;
            // Both calls are made before either is awaited, so that they overlap and have to share
            // a single renewal of the token.
            for (int call = 0; call < k_calls; ++call) calls.push_back(row.Call(*world.Sdk));
            const bool isHappeningTwice = isAnswerLost && IsHarmlessTwice(row);
            for (const Task<CallEnd>& call : calls) {
                const CallEnd end = world.Await(call);
                if (!isAnswerLost || isHappeningTwice) {
                    ExpectSuccess(row, end);
                } else {
                    EXPECT_TRUE(end.WasError);
                    EXPECT_EQ(end.StatusCode, ExpectedEnd(row, {BadAnswer::HangUp}).StatusCode);
                }
            }
            // Two calls that may be repeated give 2 lost acts and 2 answered ones, 4 in all; in
            // the other cases the server must have acted exactly twice.
            EXPECT_EQ(served->Acts, isHappeningTwice ? 2 * k_calls : k_calls);
            EXPECT_EQ(world.Server->RequestCount("PUT", "/session/{id}") - renewals, isAnswerLost ? 0 : 1);
        }
    }
}

}  // namespace Veskar::GameManager
