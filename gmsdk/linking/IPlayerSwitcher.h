#pragma once

#include "engine/base/Task.h"
#include "gmsdk/transport/Responses.h"

namespace Veskar::GameManager::Linking {

struct GetRelinkingPlayersResult;

/// What a relink needs of the SDK as a whole.
struct IPlayerSwitcher {
    virtual ~IPlayerSwitcher() = default;

    virtual Task<ResponseType> Connect(bool forceOfflineMode) = 0;
    // Once it has connected as the owner, for a result whose player is changing.
    virtual void SwitchPlayerServiceStatesWithRemote(const GetRelinkingPlayersResult& result) = 0;
    virtual void SwitchPlayerServiceStatesWithLocalKeepGmId(const GetRelinkingPlayersResult& result) = 0;
};

}  // namespace Veskar::GameManager::Linking
