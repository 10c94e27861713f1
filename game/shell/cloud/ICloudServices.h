#pragma once

// The engine's cloud, an outside party: an anonymous sign-in, and one configuration document for each environment.

#include <string>

#include "engine/base/Task.h"
#include "engine/json/JsonValue.h"
#include "game/shell/cloud/IRemoteForceVersionProvider.h"

namespace Veskar::Game {

/// Where the configuration that a fetch has left comes from.
enum class ConfigOrigin { Default, Cached, Remote };

struct ICloudServices {
    virtual ~ICloudServices() = default;

    /// May be asked for more than once.
    virtual Task<> Initialise(std::string environmentName) = 0;
    virtual bool IsSignedIn() const = 0;
    virtual Task<> SignInAnonymously() = 0;

    virtual bool HasInternetConnection() const = 0;
    virtual void SetConfigEnvironment(std::string environmentId) = 0;
    /// Sets `RequestStatus`, and raises `FetchCompleted` before it ends.
    virtual Task<> FetchConfig() = 0;
    /// What the latest fetch has left; null when that is nothing.
    virtual const JsonValue& Config() const = 0;

    ConfigRequestStatus RequestStatus = ConfigRequestStatus::None;
    Event<ConfigRequestStatus, ConfigOrigin> FetchCompleted;
};

inline constexpr const char* CloudEnvironmentName = "production";

}  // namespace Veskar::Game
