/*
 * Keeps each player's latest answer per category and tells it in one of two forms, chosen by the
 * request's Accept header: a list of the categories, or the address of a page with the time of the
 * last answer. Record writes the rows that AnswerOf reads for both the list and IsGiven. The
 * database holds texts, so a yes or no is written as "true" or "false" and parsed again on the way
 * out.
 */
#include "standins/gameserver/Consents.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace Veskar::StandIns {
namespace {

// Both recognises the Accept header and labels the answer, so the two cannot drift apart.
constexpr std::string_view k_listKind = "player-summary.consent-list.v2";
// TellList offers these in this order and Record takes no others, so a category added here is both
// shown and accepted.
constexpr const char* k_categories[] = {"targeted-sales",     "terms-of-service",        "targeted-ads",
                                        "push-notifications", "pelmor-terms-of-service", "pelmor-privacy-policy"};

struct ConsentItem {
    std::string service;
    std::string consentVersion = "v1";
    std::optional<std::string> consentGiven;  // like the timestamp, only once the player has answered
    std::optional<std::string> timestamp;
    std::vector<Link> links;
    ORVANE_MEMBERS(ConsentItem, (), service, consentVersion, consentGiven, timestamp, links)
};

struct ConsentList {
    std::vector<ConsentItem> requiredConsents;
    ORVANE_MEMBERS(ConsentList, (), requiredConsents)
};

struct ConsentPage {
    std::string consent_url;
    std::string consent_timestamp;
    ORVANE_MEMBERS(ConsentPage, (), consent_url, consent_timestamp)
};

struct ConsentBody {
    std::string consentVersion;
    std::int64_t consentTimestamp = 0;
    bool consentGiven = false;
    ORVANE_MEMBERS(ConsentBody, (), consentVersion, consentTimestamp, consentGiven)

    static void Describe(RulesOf<ConsentBody>& rules) {
        // Required, because the defaults 0 and false would otherwise pass for a real answer.
        rules.Member(&ConsentBody::consentTimestamp).Required();
        rules.Member(&ConsentBody::consentGiven).Required();
    }
};

}  // namespace

Consents::Consents(Backend& backend, Players& players) : _backend(backend) {
    players.On("GET", "/player-summary/{player}/consent", [this](const ServedRequest& request) {
        const std::string& playerId = request.Segments.at("player");
        // Looks for the type within the header, which may name several. With no Accept header the
        // player gets the page.
        const bool wantsList = Contains(request.Headers.Find("Accept").value_or(""), MediaType(k_listKind));
        return wantsList ? TellList(playerId) : TellPage(playerId);
    });
    players.On("PUT", "/player-summary/{player}/consent/{category}", std::bind_front(&Consents::Record, this));
}

std::optional<bool> Consents::IsGiven(const std::string& playerId, const std::string& category) const {
    const std::optional<Database::Row> answer = AnswerOf(playerId, category);
    return answer ? ParseBool(answer->at(0)) : std::nullopt;
}

Answer Consents::TellList(const std::string& playerId) const {
    ConsentList list;
    for (const std::string category : k_categories) {
        const std::string page = _backend.PageAddress("/legal/" + category);
        // The version stays at its default, "v1", until an answer brings its own.
        ConsentItem item{.service = category, .links = {{"information", page}, {"changes", page + "/changes"}}};
        if (const std::optional<Database::Row> answer = AnswerOf(playerId, category)) {
            // The places follow the column order of the SELECT in AnswerOf: given, version,
            // timestamp.
            item.consentGiven = answer->at(0);
            item.consentVersion = answer->at(1);
            item.timestamp = answer->at(2);
        }
        list.requiredConsents.push_back(std::move(item));
    }
    return Success(k_listKind, WireText(list));
}

Answer Consents::TellPage(const std::string& playerId) const {
    // The cast makes the comparison numeric: as texts, "9" would come after "10". An aggregate
    // yields one row even for a player with no answers; its NULL comes out of Run as an empty
    // text, so latest[0][0] exists.
    const auto latest =
        _backend.Tables.Run("SELECT max(CAST(timestamp AS INTEGER)) FROM consents WHERE player = ?", {playerId});
    const ConsentPage page{_backend.PageAddress("/consent/" + playerId), latest[0][0]};
    return Success("player-summary.consent.v1", ToJson(page));
}

Answer Consents::Record(const ServedRequest& request) {
    const std::string& category = request.Segments.at("category");
    if (std::ranges::count(k_categories, category) == 0) throw Refusal{422, "There is no such category."};

    const auto consent = FromWire<ConsentBody>(request.Body);
    // The key is player and category, so a new answer replaces the old one. No columns are named:
    // the values must keep the table's order.
    _backend.Tables.Run("REPLACE INTO consents VALUES (?, ?, ?, ?, ?)",
                        {request.Segments.at("player"), category, consent.consentGiven ? "true" : "false",
                         consent.consentVersion, std::to_string(consent.consentTimestamp)});
    return {.Body = "{}"};
}

std::optional<Database::Row> Consents::AnswerOf(const std::string& playerId, const std::string& category) const {
    return _backend.Tables.FirstRow("SELECT given, version, timestamp FROM consents WHERE player = ? AND category = ?",
                                    {playerId, category});
}

}  // namespace Veskar::StandIns
