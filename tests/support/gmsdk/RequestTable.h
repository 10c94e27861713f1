#pragma once

// A table with a row for each request of a service: what goes out, a good answer, and what the caller gets of it. The
// same rows are swept with bad answers. Everything travels as real HTTP to routes that the row scripts.
//
//     const std::vector<RequestRow> rows = {{
//         .Call = ENDED(LeaguesService->GetLeague("https://api.veskar.example/l")),
//         .Request = "GET /l",
//         .Accept = "application/vnd.veskar.teams.league.v2+json",
//         .Reply = R"({"startAt": "a", "endAt": "b", "links": []})",
//     }};
//     CheckRequests(world, rows);
//     SweepBadAnswers(world, rows);

#include <map>

#include "engine/json/Json.h"
#include "tests/support/gmsdk/SdkWorld.h"

namespace Veskar::GameManager {

/// How a call ended, whatever the form of its result.
struct CallEnd {
    bool WasError = false;
    int StatusCode = 0;
    std::optional<std::string> Message;  // none: the form has no message
    JsonValue Record;
};

enum class BadAnswer { Offline, HangUp, Unauthorised, NotFound, ServerError, Empty, NotJson, BareNull, NullMembers };

struct RequestRow {
    std::function<Task<CallEnd>(GameManagerService&)> Call;
    std::string Request;  // method, path and query, as they travel: "GET /clans?size=25"
    std::string Accept;   // empty: no such header
    std::string ContentType;
    std::string Body;  // letter for letter
    std::string Reply;
    /// All that this names must be in the call's record, lists at full length. None: the same as `Reply`.
    std::optional<std::string> ReadBack;
    std::vector<int> ExpectedErrors;  // statuses that are not tried again
    std::string OfflineMessage = "Client is offline, impossible to perform the request!";
    /// Answers with status 200 that fail the call, with status 0. `NullMembers` is `Reply` with null for each member.
    std::vector<BadAnswer> Unreadable = {BadAnswer::NotJson};
    /// Where a call ends in a way of its own. `Message` and `Record` are compared only if they are given.
    std::map<BadAnswer, CallEnd> Otherwise;
    WebHeaders Headers;            // further ones that must be there
    bool SendsOffline = false;     // the call does not ask whether the player is online, so that case is left out
    bool IsHarmlessTwice = false;  // tried again though the server may have acted, like every read and document
};

/// Its method and path.
std::pair<std::string, std::string> TargetOf(const RequestRow& row);

/// The world must be connected. Each request must also bear the session's token and the game's code.
void CheckRequests(SdkWorld& world, const std::vector<RequestRow>& rows);
/// Every row with every bad answer: how the call ends, and how often its request is tried.
void SweepBadAnswers(SdkWorld& world, const std::vector<RequestRow>& rows);
/// Every row twice at once, first with a token that has expired, then with an answer that is lost after its request has
/// arrived. The server names its headers as HTTP/2 does. Each call must happen once, or say that its outcome is open.
void SweepBadDays(SdkWorld& world, const std::vector<RequestRow>& rows);

#define ENDED(call) [=](GameManagerService& sdk) { return Ended(sdk.call); }

/// For a call that gives an envelope, a `DataResponse`, or an envelope unless it is offline.
template <class T>
Task<CallEnd> Ended(Task<T> call) {
    const T result = co_await call;
    if constexpr (requires { result.has_value(); }) {
        if (!result) co_return {true};
        co_return {result->WasError, result->StatusCode, result->ErrorMessage, ToJsonValue(*result)};
    } else if constexpr (requires { result.Data; }) {
        co_return {result.WasError, result.StatusCode, result.ErrorMessage, ToJsonValue(result.Data)};
    } else {
        co_return {result.WasError, result.StatusCode, result.ErrorMessage, ToJsonValue(result)};
    }
}

/// For a call that tells its end to a callback, which must run once: `start` hands that to the call.
template <class Start>
Task<CallEnd> CalledBack(Start start) {
    CallEnd end;
    int count = 0;
    const auto call = start([&](bool wasError, int statusCode) {
        end = {wasError, statusCode};
        ++count;
    });
    if constexpr (std::is_same_v<decltype(call), const Task<>>) {
        co_await call;
    } else {
        const auto result = co_await call;
        EXPECT_NE(result.has_value(), end.WasError);
        end.Record = ToJsonValue(result);
    }
    EXPECT_EQ(count, 1);
    co_return end;
}

}  // namespace Veskar::GameManager
