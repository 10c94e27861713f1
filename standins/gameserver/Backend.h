#pragma once

// What all of the game server's routes share: the listener, the database, the date, and the forms of their answers.

#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "engine/json/Json.h"
#include "standins/gameserver/Database.h"
#include "standins/http/StandInServer.h"

namespace Veskar::StandIns {

/// Thrown inside a route: the request is answered with this status, and changes nothing.
struct Refusal {
    int Status;
    std::string Detail;
};

struct Link {
    std::string rel;
    std::string href;
    ORVANE_MEMBERS(Link, (), rel, href)
};

/// "players.login.v1" is "application/vnd.veskar.players.login.v1+json".
std::string MediaType(std::string_view kind);
Answer Success(std::string_view kind, std::string json);

/// As on the wire: hyphenated names, and no member that holds nothing.
template <class Record>
std::string WireText(const Record& record) {
    return ToJson(record, {.Names = Naming::Hyphenated, .OmitNulls = true});
}

/// Throws a `JsonError`, which a route answers with 400.
template <class Record>
Record FromWire(std::string_view json) {
    std::optional<Record> record = FromJson<Record>(json, {.Names = Naming::Hyphenated});
    if (!record) throw JsonError("There is no JSON object.");
    return std::move(*record);
}

class Backend {
public:
    /// An empty folder: nothing is written down.
    Backend(StandInServer& http, std::string domain, const std::string& folder);

    /// A route that may throw a `Refusal`. Unless it is a GET, it is one transaction.
    void On(std::string method, std::string pattern, StandInServer::Route route);

    /// Without the port, like the real server's.
    Link LinkTo(std::string rel, const std::string& path) const { return {std::move(rel), Http.Address(path)}; }
    /// A page for people, which this server does not have.
    std::string PageAddress(const std::string& path) const { return "https://" + _domain + path; }

    DateTime Date() const;
    void SetDate(DateTime date);

    StandInServer& Http;
    Database Tables;

private:
    Answer AnswerOf(const StandInServer::Route& route, const ServedRequest& request);

    std::string _domain;
    DateTime _dateAtZero;
};

}  // namespace Veskar::StandIns
