#pragma once

#include "gmsdk/transport/Responses.h"
#include "gmsdk/transport/WireRecord.h"

namespace Veskar::GameManager::DataModel {

struct ClanRankScoreModel {
    std::string bucket;
    std::string clan;
    std::string image;
    std::string name;
    int rank = 0;
    int rankDelta = 0;
    bool newEntry = false;
    int score = 0;
    bool flagged = false;  // by moderation

    bool operator==(const ClanRankScoreModel&) const = default;
    ORVANE_MEMBERS(ClanRankScoreModel, (), bucket, clan, image, name, rank, rankDelta, newEntry, score, flagged)
};

/// A clan's entry in a leaderboard that starts anew from time to time.
struct ClansFlushingLeaderboardModel : BaseResponse<ClansFlushingLeaderboardModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader =
        "application/vnd.veskar.player-scores.regional-clan-leaderboard.v2+json";

    std::string leaderboardFlushTime;
    std::string leaderboardId;
    std::vector<GenericLink> links;
    std::vector<std::string> ordering;
    std::optional<ClanRankScoreModel> clanRank;

    bool operator==(const ClansFlushingLeaderboardModel&) const = default;
    ORVANE_MEMBERS(ClansFlushingLeaderboardModel, (), leaderboardFlushTime, leaderboardId, links, ordering, clanRank)
};

}  // namespace Veskar::GameManager::DataModel
