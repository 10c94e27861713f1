#pragma once

// One save a player. Every write gives it a new entity tag; one that names an older tag is refused with 412.

#include "standins/gameserver/Players.h"

namespace Veskar::StandIns {

class CloudSaves {
public:
    struct Save {
        std::string Json;
        std::string Modified;  // ISO 8601 in UTC, whole seconds
        std::string Tag;       // with its quotes
    };

    CloudSaves(Backend& backend, Players& players);

    std::optional<Save> Find(const std::string& playerId) const;
    void Store(const std::string& playerId, const std::string& json);

private:
    Answer Read(const ServedRequest& request) const;
    Answer Write(const ServedRequest& request);

    Backend& _backend;
};

}  // namespace Veskar::StandIns
