/*
 * Reads and writes the player's scores, and looks up leaderboards, their dates and their ranks.
 * Two answers that come as lists go through TellMapOf, which turns them into maps and calls the
 * callback itself; the others leave the callback to CallAndTell. Entering a leaderboard can first
 * ask IsLeaderboardActive, which fetches the metadata and compares its dates with the time
 * provider. Methods that extend a caller's address do so by appending text, so that address must
 * have no query yet.
 */
#include "gmsdk/social/GMLeaderboardService.h"

#include "gmsdk/social/SocialCall.h"
#include "gmsdk/transport/IGMConfigProvider.h"
#include "gmsdk/transport/SdkLog.h"
#include "services/timeservice/ITimeProvider.h"

namespace Veskar::GameManager::Leaderboards {

namespace {

// Body of PutPlayerScores. Scores travel as a list of type and value pairs, so the map is unrolled
// there, and GetPlayerScores builds one back from the same kind of pairs.
struct PlayerScoresRequestModel {
    static constexpr const char* ContentType = "application/vnd.veskar.player-scores.player-scores.v2+json";

    std::vector<DataModel::TypedScore> scores;
    std::optional<std::string> clan;
    ORVANE_MEMBERS(PlayerScoresRequestModel, (), scores, clan)
};

/// An answer without its list is unreadable. Of a repeated key the last counts.
template <class Entry, class Value>
std::optional<OrderedMap<std::string, Value>> TellMapOf(const ResponseOutcome& response,
                                                        const std::optional<std::vector<Entry>>& list,
                                                        std::string Entry::*key, Value Entry::*value,
                                                        const OnComplete& onComplete) {
    // The test is on the list and not on WasError, so a successful answer without a list counts as
    // a failure too: it is logged and the callback hears status 0. A list that is there but empty
    // passes and gives an empty map.
    if (!list) {
        if (!response.WasError) SdkLog().Error("A leaderboard answer came without its list");
        if (onComplete) onComplete(true, response.WasError ? response.StatusCode : 0);
        return std::nullopt;
    }

    OrderedMap<std::string, Value> map;
    // The members to read come in as pointers, so one template serves scores and leaderboards.
    // From {"a", 1} and then {"a", 2} the map keeps 2 under "a".
    for (const Entry& entry : *list) map[entry.*key] = entry.*value;
    // The callback runs before the map is returned, so it hears the result ahead of the code that
    // awaits the call.
    if (onComplete) onComplete(false, response.StatusCode);
    return map;
}

}  // namespace

Task<std::optional<OrderedMap<std::string, int>>> GMLeaderboardService::GetPlayerScores(OnComplete onComplete) {
    const auto response = co_await CallForEnvelope<DataModel::PlayerScoresModel>(
        _context, {.Key = RouteKeys::GetPlayerScores, .Path = PathOf("/player-scores/{0}", _context.PlayerId())});
    co_return TellMapOf(response, response.scores, &DataModel::TypedScore::type, &DataModel::TypedScore::value,
                        onComplete);
}

Task<> GMLeaderboardService::PutPlayerScores(OrderedMap<std::string, int> data, std::string clan,
                                             OnComplete onComplete) {
    // Lives in the coroutine frame, so it stays valid until the awaited call is over.
    PlayerScoresRequestModel request;
    for (const auto& [type, value] : data) request.scores.push_back({type, value});
    // An empty clan becomes an unset optional, not an empty string.
    if (!clan.empty()) request.clan = clan;
    co_await CallAndTell<SimpleResponse>(_context,
                                         SocialCall{.Key = RouteKeys::PutPlayerScores,
                                                    .Method = MethodType::PUT,
                                                    .Path = PathOf("/player-scores/{0}", _context.PlayerId()),
                                                    .Accept = DataModel::PlayerScoresModel::AcceptHeader}
                                             .With(request),
                                         std::move(onComplete));
}

Task<std::optional<OrderedMap<std::string, std::string>>> GMLeaderboardService::GetLeaderboardsList(
    OnComplete onComplete) {
    using List = DataModel::LeaderboardsListModel;
    const List response = co_await CallForEnvelope<List>(_context, {.Key = RouteKeys::GetLeaderboards,
                                                                    .Path = "/player-scores/leaderboards",
                                                                    .ContentType = List::AcceptHeader,
                                                                    .Headers = {{"x-Game-Code", _config.GameCode()}}});
    co_return TellMapOf(response, response.leaderboards, &List::LeaderboardModel::id,
                        &List::LeaderboardModel::game_code, onComplete);
}

Task<std::optional<DataModel::LeaderboardMetadataModel>> GMLeaderboardService::GetLeaderboardMetadata(
    const std::string& url, OnComplete onComplete) {
    return CallAndTell<DataModel::LeaderboardMetadataModel>(
        _context,
        {.Key = RouteKeys::GetLeaderboardMetadata,
         .Url = url,
         .ExpectedErrors = {404},
         .ContentType = DataModel::LeaderboardMetadataModel::AcceptHeader},
        std::move(onComplete));
}

Task<bool> GMLeaderboardService::IsLeaderboardActive(std::string url) {
    // No callback goes along, so the callback given to PostPlayerToLeaderboard does not hear of
    // this inner request.
    const auto metadata = co_await GetLeaderboardMetadata(url);
    if (!metadata) co_return false;

    const DateTime now = _time.UtcNow();
    const std::optional<DateTime> start = DateTime::Parse(metadata->start_at);
    // Both bounds are exclusive: with a start of 10:00 and an end of 12:00, 10:00 gives false,
    // 11:00 true and 12:00 false. The dates are brought to UTC because now is in UTC.
    if (!start || now <= start->ToUtc()) co_return false;
    // A leaderboard without an end stays active once started. An end that is there but cannot be
    // parsed gives false below.
    if (metadata->end_at.empty()) co_return true;

    const std::optional<DateTime> end = DateTime::Parse(metadata->end_at);
    co_return end.has_value() && now < end->ToUtc();
}

Task<> GMLeaderboardService::PostPlayerToLeaderboard(std::string url, bool checkIfLeaderboardActive,
                                                     OnComplete onComplete) {
    // The order of the tests matters. Without the flag no metadata is requested. Offline the check
    // is skipped, because missing metadata would read as inactive and the callback would hear
    // InactiveStatus; the call below reports being offline instead.
    if (checkIfLeaderboardActive && _context.IsOnline() && !co_await IsLeaderboardActive(url)) {
        // Also reached when the metadata could not be fetched or its dates could not be read, so
        // this status does not prove that the leaderboard has ended.
        if (onComplete) onComplete(true, InactiveStatus);
        co_return;
    }
    co_await CallAndTell<SimpleResponse>(_context,
                                         {.Key = RouteKeys::PostPlayerToLeaderboard,
                                          .Method = MethodType::POST,
                                          .Url = url + "/players",
                                          .ExpectedErrors = {404, 422}},
                                         std::move(onComplete));
}

Task<std::optional<DataModel::LeaderboardRanksModel>> GMLeaderboardService::GetLeaderboardRanks(
    std::string url, bool appendRanks, OnComplete onComplete, bool appendRecordsSize, int recordsSize,
    const std::string& bucketId) {
    // The path has to be complete before the query starts, and the bucket needs "&" or "?"
    // depending on whether a size came first. With all three parts, 25 and "b1" give
    // "/ranks?records_size=25&bucket=b1"; without the size it is "/ranks?bucket=b1".
    if (appendRanks) url += "/ranks";
    if (appendRecordsSize) url += Format("?records_size={0}", recordsSize);
    if (!bucketId.empty()) url += Format("{0}bucket={1}", appendRecordsSize ? "&" : "?", EncodeAddressPart(bucketId));
    return CallAndTell<DataModel::LeaderboardRanksModel>(
        _context,
        {.Key = RouteKeys::GetLeaderboardRanks,
         .Url = url,
         .ExpectedErrors = {404},
         .ContentType = DataModel::LeaderboardRanksModel::AcceptHeader},
        std::move(onComplete));
}

Task<std::optional<DataModel::LeaderboardRanksModel>> GMLeaderboardService::GetLeaderboardRanksAroundMe(
    std::string url, bool enableRanksCount, int ranksCount, OnComplete onComplete) {
    url += "/ranks_around_me";
    // Without the flag ranksCount is ignored, whatever its value.
    if (enableRanksCount) url += Format("?records_size={0}", ranksCount);
    return CallAndTell<DataModel::LeaderboardRanksModel>(
        _context,
        {.Key = RouteKeys::GetLeaderboardRanksAroundMe,
         .Url = url,
         .ExpectedErrors = {404, 422},
         .ContentType = DataModel::LeaderboardRanksModel::AcceptHeader},
        std::move(onComplete));
}

Task<std::optional<DataModel::FlushingLeaderboardModel>> GMLeaderboardService::GetFlushingLeaderboard(
    const std::string& countryCode, OnComplete onComplete) {
    // "global" takes the place of a country in the path, so an empty code never leaves the last
    // part of the path blank.
    const std::string country = countryCode.empty() ? "global" : countryCode;
    return CallAndTell<DataModel::FlushingLeaderboardModel>(
        _context,
        {.Key = RouteKeys::GetFlushingLeaderboard,
         .Path = PathOf("/player-scores/leaderboards/flushing/{0}", country),
         .Headers = {{"x-Game-Code", _config.GameCode()}}},
        std::move(onComplete));
}

}  // namespace Veskar::GameManager::Leaderboards
