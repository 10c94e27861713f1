#pragma once

// Scores and ranks of players and clans, as they travel. How members are named differs from record to record.

#include "engine/base/DateTime.h"
#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"
#include "gmsdk/transport/ClanRankModels.h"

namespace Veskar::GameManager::DataModel {

struct TypedScore {
    std::string type;
    int value = 0;

    bool operator==(const TypedScore&) const = default;
    ORVANE_MEMBERS(TypedScore, (), type, value)
};

/// Unlike a `GenericLink`, it may lack either.
struct LeaderboardLink {
    std::string href;
    std::string rel;

    bool operator==(const LeaderboardLink&) const = default;
    ORVANE_MEMBERS(LeaderboardLink, (), href, rel)
};

struct PlayerScoresModel : BaseResponse<PlayerScoresModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-scores.player-scores.v2+json";

    using ScoreModel = TypedScore;

    std::optional<std::vector<ScoreModel>> scores;
    std::string clan;
    ORVANE_MEMBERS(PlayerScoresModel, (), scores, clan)
};

struct LeaderboardsListModel : BaseResponse<LeaderboardsListModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-scores.leaderboard-list.v1+json";

    struct LeaderboardModel {
        std::string id;
        std::string game_code;
        ORVANE_MEMBERS(LeaderboardModel, (), id, game_code)
    };

    std::optional<std::vector<LeaderboardModel>> leaderboards;
    ORVANE_MEMBERS(LeaderboardsListModel, (), leaderboards)
};

struct LeaderboardMetadataModel : BaseResponse<LeaderboardMetadataModel>, PlainRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-scores.leaderboard.v1+json";

    std::string end_at;  // empty: it has no end
    std::vector<LeaderboardLink> links;
    std::string refresh_rate;
    std::string score_type;
    std::string start_at;

    bool operator==(const LeaderboardMetadataModel&) const = default;
    ORVANE_MEMBERS(LeaderboardMetadataModel, (), end_at, links, refresh_rate, score_type, start_at)
};

struct LeaderboardRanksModel : BaseResponse<LeaderboardRanksModel>, PlainRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-scores.leaderboard-rank.v6+json";

    struct ScoreModel : PlainRecord {
        std::string bucket;
        bool currentPlayer = false;
        int delta = 0;  // of the rank
        bool newEntry = false;
        std::string player;
        JsonValue playerProfile;
        std::vector<TypedScore> publicScores;
        int rank = 0;
        int rankedScore = 0;

        bool operator==(const ScoreModel&) const = default;
        ORVANE_MEMBERS(ScoreModel, (), bucket, currentPlayer, delta, newEntry, player, playerProfile, publicScores,
                       rank, rankedScore)
    };

    std::vector<ScoreModel> scores;
    std::vector<LeaderboardLink> links;

    bool operator==(const LeaderboardRanksModel&) const = default;
    ORVANE_MEMBERS(LeaderboardRanksModel, (), scores, links)
};

struct FlushingLeaderboardModel : BaseResponse<FlushingLeaderboardModel>, HyphenatedRecord {
    static constexpr const char* AcceptHeader =
        "application/vnd.veskar.player-scores.flushing.leaderboard-rank.v1+json";

    struct PlayerRankModel : HyphenatedRecord {
        bool current_player = false;
        std::string player;
        JsonValue playerProfile;
        std::vector<TypedScore> public_scores;
        int rank = 0;
        int rank_delta = 0;
        int ranked_score = 0;
        bool new_entry = false;

        bool operator==(const PlayerRankModel&) const = default;
        ORVANE_MEMBERS(PlayerRankModel, (), current_player, player, playerProfile, public_scores, rank, rank_delta,
                       ranked_score, new_entry)
    };

    std::string leaderboardFlushTime;
    std::string score_type;
    std::vector<std::string> ordering;
    std::vector<LeaderboardLink> links;
    std::optional<PlayerRankModel> playerRank;

    bool operator==(const FlushingLeaderboardModel&) const = default;
    ORVANE_MEMBERS(FlushingLeaderboardModel, (), leaderboardFlushTime, score_type, ordering, links, playerRank)
};

struct ClanLeaderboardsModel : BaseResponse<ClanLeaderboardsModel> {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-scores.clan-leaderboards-list.v1+json";

    OrderedMap<std::string, std::string> data;  // addresses by key
    DateTime leaderboardFlushTime;

    std::optional<std::string> TryGetGlobalLeaderboardUrl() const;
    /// The order of the keys does not count.
    bool operator==(const ClanLeaderboardsModel& other) const;
    ORVANE_MEMBERS(ClanLeaderboardsModel, (), data, leaderboardFlushTime)
};

struct ClanRanksModel : BaseResponse<ClanRanksModel>, PlainRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-scores.clan-ranks.v2+json";

    std::vector<GenericLink> links;
    std::vector<std::string> ordering;
    std::string scoreType;
    std::vector<ClanRankScoreModel> scores;

    bool operator==(const ClanRanksModel&) const = default;
    ORVANE_MEMBERS(ClanRanksModel, (), links, ordering, scoreType, scores)
};

struct ClanRanksAroundMeModel : BaseResponse<ClanRanksAroundMeModel>, PlainRecord {
    static constexpr const char* AcceptHeader = "application/vnd.veskar.player-scores.clan-ranks-around-me.v2+json";

    std::vector<std::string> ordering;
    std::string scoreType;
    std::vector<ClanRankScoreModel> scores;

    bool operator==(const ClanRanksAroundMeModel&) const = default;
    ORVANE_MEMBERS(ClanRanksAroundMeModel, (), ordering, scoreType, scores)
};

}  // namespace Veskar::GameManager::DataModel

namespace Veskar::GameManager::ResponseTypes {

using ClanRanksResponse = DataModel::ClanRanksModel;

}  // namespace Veskar::GameManager::ResponseTypes
