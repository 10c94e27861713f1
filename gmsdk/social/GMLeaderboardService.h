#pragma once

// The player's scores and ranks. A call gives none after any error, and its callback hears the status: 0 when offline.
// Each `url` is the whole address of one leaderboard.

#include "gmsdk/social/LeaderboardModels.h"
#include "gmsdk/social/SocialContext.h"

namespace Veskar::Core::TimeService {
struct ITimeProvider;
}
namespace Veskar::GameManager {
struct IGMConfigProvider;
}

namespace Veskar::GameManager::Leaderboards {

class GMLeaderboardService {
public:
    static constexpr int DefaultRecordsSize = 25;
    /// What the callback hears when a leaderboard is not entered because it is not active.
    static constexpr int InactiveStatus = -1;

    GMLeaderboardService(SocialContext context, Core::TimeService::ITimeProvider& time, const IGMConfigProvider& config)
        : _context(context), _time(time), _config(config) {}

    /// Values by type of score.
    Task<std::optional<OrderedMap<std::string, int>>> GetPlayerScores(OnComplete onComplete = {});
    Task<> PutPlayerScores(OrderedMap<std::string, int> data, std::string clan = {}, OnComplete onComplete = {});
    /// Game codes by id of leaderboard.
    Task<std::optional<OrderedMap<std::string, std::string>>> GetLeaderboardsList(OnComplete onComplete = {});
    Task<std::optional<DataModel::LeaderboardMetadataModel>> GetLeaderboardMetadata(const std::string& url,
                                                                                    OnComplete onComplete = {});
    /// By the trusted clock. One whose dates cannot be had or read is not.
    Task<bool> IsLeaderboardActive(std::string url);
    Task<> PostPlayerToLeaderboard(std::string url, bool checkIfLeaderboardActive, OnComplete onComplete = {});
    Task<std::optional<DataModel::LeaderboardRanksModel>> GetLeaderboardRanks(std::string url, bool appendRanks,
                                                                              OnComplete onComplete = {},
                                                                              bool appendRecordsSize = false,
                                                                              int recordsSize = DefaultRecordsSize,
                                                                              const std::string& bucketId = {});
    Task<std::optional<DataModel::LeaderboardRanksModel>> GetLeaderboardRanksAroundMe(std::string url,
                                                                                      bool enableRanksCount,
                                                                                      int ranksCount,
                                                                                      OnComplete onComplete = {});
    /// Without a country, that of the whole world.
    Task<std::optional<DataModel::FlushingLeaderboardModel>> GetFlushingLeaderboard(const std::string& countryCode,
                                                                                    OnComplete onComplete = {});

private:
    SocialContext _context;
    Core::TimeService::ITimeProvider& _time;
    const IGMConfigProvider& _config;
};

}  // namespace Veskar::GameManager::Leaderboards
