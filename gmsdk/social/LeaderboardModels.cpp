#include "gmsdk/social/LeaderboardModels.h"

namespace Veskar::GameManager::DataModel {

std::optional<std::string> ClanLeaderboardsModel::TryGetGlobalLeaderboardUrl() const {
    const std::string* url = data.Find("global");
    return url ? std::optional(*url) : std::nullopt;
}

}  // namespace Veskar::GameManager::DataModel
