#pragma once

#include "engine/base/Task.h"

namespace Veskar::GameManager {

struct IOnlineAuthenticator;
class ServiceBase;

/// What each of the social services stands on. None of them keeps an answer: every call asks the server.
struct SocialContext {
    ServiceBase& Base;
    const IOnlineAuthenticator& Player;

    /// Empty before the first login.
    std::string PlayerId() const;
    bool IsOnline() const;
};

/// Runs once, before the call's task ends. It may be empty.
using OnComplete = std::function<void(bool wasError, int statusCode)>;

}  // namespace Veskar::GameManager
