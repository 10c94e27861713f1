/*
 * Publishes and updates a matchmaking entry and searches for opponents, in each case through
 * CallIfOnline. The private records below shape the request bodies, which wrap their content in a
 * data member as the answers do. The rest supports the records of the header: their text form, and
 * the reading and comparing of a profile whose contents are free-form JSON.
 */
#include "gmsdk/social/GMMatchmakingService.h"

#include <algorithm>

#include "gmsdk/social/RecordText.h"
#include "gmsdk/social/SocialCall.h"

namespace Veskar::GameManager::Matchmaking {

namespace {

struct MatchmakingOpponentRequestModel {
    static constexpr const char* ContentType = "application/vnd.veskar.matchmaking.opponent.v1+json";

    MatchmakingOpponentData data;
    ORVANE_MEMBERS(MatchmakingOpponentRequestModel, (), data)
};

struct MatchmakingOperation {
    std::string op;
    std::string field;
    int value = 0;
    ORVANE_MEMBERS(MatchmakingOperation, (), op, field, value)
};

struct MatchmakingOpponentUpdateData {
    // The format takes a list, though Update puts exactly one operation in it per call.
    std::vector<MatchmakingOperation> operations;
    ORVANE_MEMBERS(MatchmakingOpponentUpdateData, (), operations)
};

struct MatchmakingOpponentUpdateRequestModel {
    static constexpr const char* ContentType = "application/vnd.veskar.matchmaking.opponent.v1+json";

    MatchmakingOpponentUpdateData data;
    ORVANE_MEMBERS(MatchmakingOpponentUpdateRequestModel, (), data)
};

}  // namespace

// The ToString bodies stand here and not in the header, so code that includes the header does not
// pull in RecordText.h.
std::string MatchmakingOpponentData::ToString() const {
    return RecordText(*this);
}

std::string MatchmakingOpponentResponse::ToString() const {
    return RecordText(*this);
}

std::string MatchmakingOpponentResult::ToString() const {
    return RecordText(*this);
}

std::string MatchmakingOpponentResultsData::ToString() const {
    return RecordText(*this);
}

std::string MatchmakingOpponentResultsResponse::ToString() const {
    return RecordText(*this);
}

bool MatchmakingOpponentResult::PlayerProfile::operator==(const PlayerProfile& other) const {
    // The kinds are compared first, so an object and a null differ even if neither has members.
    // Then {"a":1,"b":2} equals {"b":2,"a":1}, while a missing, extra or changed member makes them
    // unequal. Order is ignored at this level; nested values are compared by the == of JsonValue.
    return data.Kind() == other.data.Kind() &&
           std::ranges::is_permutation(data.Members(), other.data.Members(), [](const auto& one, const auto& another) {
               return one.Name == another.Name && one.Value == another.Value;
           });
}

void MatchmakingOpponentResult::PlayerProfile::Describe(RulesOf<PlayerProfile>& rules) {
    rules.Member(&PlayerProfile::data).Form(ReadJsonObject);
}

Task<std::optional<MatchmakingOpponentResponse>> GMMatchmakingService::Register(const std::string& group,
                                                                                int intParam01, int intParam02,
                                                                                const std::string& strParam01,
                                                                                bool boolParam01) {
    // The inner braces fill MatchmakingOpponentData by position: the two empty ones leave id and
    // playerId unset, and the rest follow in field order. The two integers have the same type, so
    // swapping them would still compile.
    const MatchmakingOpponentRequestModel request{{{}, {}, group, intParam01, intParam02, strParam01, boolParam01}};
    return CallIfOnline<MatchmakingOpponentResponse>(
        _context,
        SocialCall{.Method = MethodType::PUT, .Path = "/multiplayer/matchmaking/opponents/me", .ExpectedErrors = {403}}
            .With(request));
}

Task<std::optional<MatchmakingOpponentResponse>> GMMatchmakingService::Update(const std::string& id,
                                                                              const std::string& operation,
                                                                              const std::string& field, int value) {
    MatchmakingOpponentUpdateRequestModel request;
    // The operation and field names go out as the caller gave them, with no check here.
    request.data.operations.push_back({operation, field, value});
    return CallIfOnline<MatchmakingOpponentResponse>(
        _context, SocialCall{.Method = MethodType::PATCH,
                             .Path = PathOf("/multiplayer/matchmaking/opponents/{0}", id),
                             .ExpectedErrors = {403, 404}}
                      .With(request));
}

Task<std::optional<MatchmakingOpponentResultsResponse>> GMMatchmakingService::GetOpponents(
    const std::string& group, int size, const std::string& intParam01Filter, const std::string& intParam02Filter,
    const std::string& strParam01Filter, const std::string& boolParam01Filter) {
    // Group and size are present even without filters, so each filter can simply begin with "&".
    // Group "g1", size 10 and an intParam01 filter of "5" give "group=g1&size=10&intParam01=5".
    std::string query = Format("group={0}&size={1}", group, size);
    if (!intParam01Filter.empty()) query += "&intParam01=" + intParam01Filter;
    if (!intParam02Filter.empty()) query += "&intParam02=" + intParam02Filter;
    if (!strParam01Filter.empty()) query += "&strParam01=" + strParam01Filter;
    if (!boolParam01Filter.empty()) query += "&boolParam01=" + boolParam01Filter;
    return CallIfOnline<MatchmakingOpponentResultsResponse>(
        _context, {.Path = "/multiplayer/matchmaking/opponents?" + query, .ExpectedErrors = {403}});
}

}  // namespace Veskar::GameManager::Matchmaking
