/*
 * Wraps the routes given to On so that each yields a finished answer: On passes the request to
 * AnswerOf, which runs the route, in a transaction unless it is a GET, and turns a Refusal or a
 * JsonError into an error answer. On then stamps the server's own date on the result. That date is
 * kept as an offset from a running clock, so it can be set and still moves on. The constructor
 * opens the database and makes its tables before a route can use them.
 */
#include "standins/gameserver/Backend.h"

#include <chrono>
#include <filesystem>

#include "engine/base/Clock.h"
#include "engine/base/Format.h"

namespace Veskar::StandIns {
namespace {

constexpr const char* k_fileName = "GameServer.sqlite";

// Secrets that the server only has to recognise are kept as digests.
constexpr const char* k_tables[] = {
    "CREATE TABLE IF NOT EXISTS players (id TEXT PRIMARY KEY, game_code, session_id, digest, secret, is_deleted)",
    "CREATE TABLE IF NOT EXISTS devices (id TEXT PRIMARY KEY, digest)",
    "CREATE TABLE IF NOT EXISTS saves (player TEXT PRIMARY KEY, json, modified, version DEFAULT 1)",
    "CREATE TABLE IF NOT EXISTS consents (player, category, given, version, timestamp, PRIMARY KEY (player, category))",
};

struct ErrorsAnswer {
    struct Entry {
        std::string detail;
        int status = 0;
        ORVANE_MEMBERS(Entry, (), detail, status)
    };

    std::vector<Entry> errors;
    ORVANE_MEMBERS(ErrorsAnswer, (), errors)
};

// The status goes out twice, as the HTTP status and inside the one entry of the body's list.
Answer AnswerTo(const Refusal& refusal) {
    return {.Status = refusal.Status, .Body = ToJson(ErrorsAnswer{{{refusal.Detail, refusal.Status}}})};
}

std::string FileIn(const std::string& folder) {
    // The empty path is passed on to Database, which then works in memory.
    if (folder.empty()) return {};
    std::error_code failure;
    // A folder that is already there is no failure.
    std::filesystem::create_directories(folder, failure);
    if (failure) throw Error(Format("The folder {0} cannot be made: {1}", folder, failure.message()));
    return std::filesystem::absolute(folder) / k_fileName;
}

/// In a window the system's date is followed, for the running time stands still while the machine sleeps.
TimeSpan TimePassed() {
    if (Clock::IsVirtual()) return TimeSpan::FromSeconds(Clock::RunningTime());
    // Dividing one duration by another gives a plain count, here of whole milliseconds since 1970.
    return TimeSpan::FromMilliseconds(std::chrono::system_clock::now().time_since_epoch() /
                                      std::chrono::milliseconds(1));
}

}  // namespace

std::string MediaType(std::string_view kind) {
    return Format("application/vnd.veskar.{0}+json", kind);
}

Answer Success(std::string_view kind, std::string json) {
    return {.Body = std::move(json), .ContentType = MediaType(kind)};
}

Backend::Backend(StandInServer& http, std::string domain, const std::string& folder)
    : Http(http), Tables(FileIn(folder)), _domain(std::move(domain)) {
    SetDate(Clock::UtcNow());
    // One transaction, so a new file gets all its tables or none. Tables that exist are kept with
    // their rows.
    Tables.Transact([this] {
        for (const char* table : k_tables) Tables.Run(table);
    });
}

void Backend::On(std::string method, std::string pattern, StandInServer::Route route) {
    // The stored function holds `this`, so the backend must stay in place for as long as the
    // listener may call its routes.
    Http.On(std::move(method), std::move(pattern), [this, route = std::move(route)](const ServedRequest& request) {
        Answer answer = AnswerOf(route, request);
        answer.Headers.Set("Date", Date().ToString("ddd, dd MMM yyyy HH:mm:ss 'GMT'"));
        return answer;
    });
}

Answer Backend::AnswerOf(const StandInServer::Route& route, const ServedRequest& request) {
    try {
        if (request.Method == "GET") return route(request);
        Answer answer;
        // A Refusal leaves Transact only after the rollback and is caught below, so what the route
        // had written is gone by the time the error is answered.
        Tables.Transact([&] { answer = route(request); });
        return answer;
    } catch (const Refusal& refusal) {
        return AnswerTo(refusal);
    } catch (const JsonError& error) {
        return AnswerTo({400, error.what()});
    }
}

DateTime Backend::Date() const {
    return _dateAtZero + TimePassed();
}

void Backend::SetDate(DateTime date) {
    // Stores the date at which TimePassed was zero. Set to 12:00:00 when 10 s have passed, it
    // holds 11:59:50; 5 s later Date gives 11:59:50 + 15 s = 12:00:05.
    _dateAtZero = date.WithKind(DateTimeKind::Utc) - TimePassed();
}

}  // namespace Veskar::StandIns
