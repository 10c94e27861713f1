#pragma once

#include <optional>
#include <string>

namespace Veskar::GameManager {

/// What a service asks before it sends.
struct IOnlineAuthenticator {
    virtual ~IOnlineAuthenticator() = default;

    /// The player's id; none before the first login.
    virtual std::optional<std::string> Id() const = 0;
    virtual bool AuthenticatedAndOnline() const = 0;
};

}  // namespace Veskar::GameManager
