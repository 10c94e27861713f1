#pragma once

#include <optional>
#include <string>

namespace Veskar::GameManager {

struct IGMConfigProvider;
struct IGmContentEngineService;

struct IGMContentEngineServiceAccess {
    virtual ~IGMContentEngineServiceAccess() = default;

    virtual IGmContentEngineService& GetContentEngineService() const = 0;
};

/// What the content engine needs of the SDK.
struct IContentEngineGmSdk : IGMContentEngineServiceAccess {
    /// The player's id; none before the first login.
    virtual std::optional<std::string> Id() const = 0;
    virtual bool IsOffline() const = 0;
    virtual bool Authenticated() const = 0;
    virtual const IGMConfigProvider& GetConfigProvider() const = 0;
};

}  // namespace Veskar::GameManager
