/*
 * Sends the requests about clan rankings and gives back their answers. Calls that take a callback
 * go through CallAndTell and yield an optional model; the other two go through CallForEnvelope and
 * yield the response record itself. A fixed path is passed as Path, while an address handed over
 * by the caller is passed as Url. The methods share just the context and keep nothing between
 * calls, so they may be called in whatever order suits the caller.
 */
#include "gmsdk/social/GMClansLeaderboardsService.h"

#include "gmsdk/social/SocialCall.h"

namespace Veskar::GameManager::Leaderboards {

Task<std::optional<DataModel::ClanLeaderboardsModel>> GMClansLeaderboardsService::GetAllClanLeaderboards(
    OnComplete onComplete) {
    return CallAndTell<DataModel::ClanLeaderboardsModel>(
        _context, {.Key = RouteKeys::GetClanLeaderboards, .Path = "/player-scores/clan-ranks/leaderboards"},
        std::move(onComplete));
}

Task<std::optional<DataModel::ClansFlushingLeaderboardModel>> GMClansLeaderboardsService::PostLocalFlushing(
    const std::string& clanUuid, OnComplete onComplete) {
    // The local and global posts differ just in their path, so a change to the request in
    // PostFlushing reaches both.
    return PostFlushing("/player-scores/clan-ranks/flushing", clanUuid, std::move(onComplete));
}

Task<std::optional<DataModel::ClansFlushingLeaderboardModel>> GMClansLeaderboardsService::PostGlobalFlushing(
    const std::string& clanUuid, OnComplete onComplete) {
    return PostFlushing("/player-scores/clan-ranks/flushing/global", clanUuid, std::move(onComplete));
}

Task<std::optional<DataModel::ClanRanksModel>> GMClansLeaderboardsService::GetClanRanks(const std::string& url,
                                                                                        OnComplete onComplete) {
    return CallAndTell<DataModel::ClanRanksModel>(_context, {.Key = RouteKeys::GetClanRanks, .Url = url},
                                                  std::move(onComplete));
}

Task<std::optional<DataModel::ClanRanksAroundMeModel>> GMClansLeaderboardsService::GetClanRanksAroundMe(
    const std::string& url, OnComplete onComplete) {
    return CallAndTell<DataModel::ClanRanksAroundMeModel>(
        _context, {.Key = RouteKeys::GetClanRanksAroundMe, .Url = url}, std::move(onComplete));
}

Task<ResponseTypes::ClanRanksResponse> GMClansLeaderboardsService::GetClansLeaderboardRanks(std::string url,
                                                                                            int recordsSize) {
    // A size of 50 adds "?records_size=50", while 0 or -1 leaves the address as it came. The added
    // query starts with "?", so an address passed with a size must not have a query of its own.
    if (recordsSize > 0) url += Format("?records_size={0}", recordsSize);
    return CallForEnvelope<ResponseTypes::ClanRanksResponse>(_context,
                                                             {.Key = RouteKeys::GetClansLeaderboardRanks, .Url = url});
}

Task<SimpleResponse> GMClansLeaderboardsService::PostRegisterClanToLeaderboard(const std::string& url) {
    return CallForEnvelope<SimpleResponse>(
        _context, {.Key = RouteKeys::PostRegisterClanToLeaderboard, .Method = MethodType::POST, .Url = url});
}

Task<std::optional<DataModel::ClansFlushingLeaderboardModel>> GMClansLeaderboardsService::PostFlushing(
    const std::string& endpointUrl, const std::string& clanUuid, OnComplete onComplete) {
    // Just the id goes through PathOf; the endpoint is joined as it is. For the id "c1" the global
    // post goes to "/player-scores/clan-ranks/flushing/global/c1".
    return CallAndTell<DataModel::ClansFlushingLeaderboardModel>(_context,
                                                                 {.Key = RouteKeys::PostClansFlushingLeaderboard,
                                                                  .Method = MethodType::POST,
                                                                  .Path = endpointUrl + PathOf("/{0}", clanUuid)},
                                                                 std::move(onComplete));
}

}  // namespace Veskar::GameManager::Leaderboards
