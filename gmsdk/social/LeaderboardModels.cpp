#include "gmsdk/social/LeaderboardModels.h"

#include <algorithm>

namespace Veskar::GameManager::DataModel {

std::optional<std::string> ClanLeaderboardsModel::TryGetGlobalLeaderboardUrl() const {
    const std::string* url = data.Find("global");
    return url ? std::optional(*url) : std::nullopt;
}

bool ClanLeaderboardsModel::operator==(const ClanLeaderboardsModel& other) const {
    return leaderboardFlushTime == other.leaderboardFlushTime &&
           std::is_permutation(data.begin(), data.end(), other.data.begin(), other.data.end());
}

}  // namespace Veskar::GameManager::DataModel
