#pragma once

// The ranks of clans. Each `url` is a whole address: one of `ClanLeaderboardsModel`, or a link of a live event. A call
// with a callback gives none after any error.

#include "gmsdk/social/LeaderboardModels.h"
#include "gmsdk/social/SocialContext.h"

namespace Veskar::GameManager::Leaderboards {

class GMClansLeaderboardsService {
public:
    explicit GMClansLeaderboardsService(SocialContext context) : _context(context) {}

    Task<std::optional<DataModel::ClanLeaderboardsModel>> GetAllClanLeaderboards(OnComplete onComplete = {});
    Task<std::optional<DataModel::ClansFlushingLeaderboardModel>> PostLocalFlushing(const std::string& clanUuid,
                                                                                    OnComplete onComplete = {});
    Task<std::optional<DataModel::ClansFlushingLeaderboardModel>> PostGlobalFlushing(const std::string& clanUuid,
                                                                                     OnComplete onComplete = {});
    Task<std::optional<DataModel::ClanRanksModel>> GetClanRanks(const std::string& url, OnComplete onComplete = {});
    Task<std::optional<DataModel::ClanRanksAroundMeModel>> GetClanRanksAroundMe(const std::string& url,
                                                                                OnComplete onComplete = {});

    /// A size below 1 leaves it to the server.
    Task<ResponseTypes::ClanRanksResponse> GetClansLeaderboardRanks(std::string url, int recordsSize);
    Task<SimpleResponse> PostRegisterClanToLeaderboard(const std::string& url);

private:
    Task<std::optional<DataModel::ClansFlushingLeaderboardModel>> PostFlushing(const std::string& endpointUrl,
                                                                               const std::string& clanUuid,
                                                                               OnComplete onComplete);

    SocialContext _context;
};

}  // namespace Veskar::GameManager::Leaderboards
