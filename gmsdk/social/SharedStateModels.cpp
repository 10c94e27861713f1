#include "gmsdk/social/SharedStateModels.h"

namespace Veskar::GameManager::ResponseTypes {

std::vector<std::string> SharedStateResponseRelationships::GetPlayerIds() const {
    std::vector<std::string> ids;
    for (const SharedStateResponsePlayerLink& link : playerLinks) {
        if (link.data && link.data->meta) ids.push_back(link.data->meta->playerId);
    }
    return ids;
}

}  // namespace Veskar::GameManager::ResponseTypes
