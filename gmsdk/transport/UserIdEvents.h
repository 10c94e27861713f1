#pragma once

#include <string>

#include "engine/reflect/Members.h"

namespace Veskar::GameManager {

/// By a first login, a connect, a switch of player, and for a consumer that comes when the id is known.
enum class UserIdEventType { UserIdCreated, UserIdUpdated, UserIdSwitched, UserIdAlreadySet, None };
ORVANE_ENUM(UserIdEventType, UserIdCreated, UserIdUpdated, UserIdSwitched, UserIdAlreadySet, None)

struct IUserIdEventConsumer {
    virtual ~IUserIdEventConsumer() = default;

    virtual void OnUserIdChanged(const std::string& playerId, UserIdEventType type) = 0;
};

struct IUserIdEventGenerator {
    virtual ~IUserIdEventGenerator() = default;

    /// A second time changes nothing. The consumer must unregister before it goes.
    virtual void RegisterUserIdEventConsumer(IUserIdEventConsumer& consumer) = 0;
    virtual void UnregisterUserIdEventConsumer(IUserIdEventConsumer& consumer) = 0;
};

}  // namespace Veskar::GameManager
