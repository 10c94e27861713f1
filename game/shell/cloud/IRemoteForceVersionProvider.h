#pragma once

// Asks whether this build may still play. Subscribe first, then fetch: at most one of the two events is raised.

#include <optional>

#include "engine/base/Task.h"
#include "engine/base/Version.h"
#include "engine/reflect/Members.h"

namespace Veskar::Game {

enum class ConfigRequestStatus { None, Pending, Failed, Success };
ORVANE_ENUM(ConfigRequestStatus, None, Pending, Failed, Success)

struct VersionSettings {
    std::optional<Version> ForcedMinVersion;

    ORVANE_MEMBERS(VersionSettings, (), ForcedMinVersion)
};

struct IRemoteForceVersionProvider {
    virtual ~IRemoteForceVersionProvider() = default;

    /// With a fresh or a cached answer, which may hold no settings.
    Event<const std::optional<VersionSettings>&> OnConfigFetched;
    /// With whatever the device still holds.
    Event<const std::optional<VersionSettings>&> OnFetchFailed;

    /// Fails, without either event, when the cloud cannot be entered.
    virtual Task<> FetchRemoteSettingsAsync() = 0;
    /// `Failed` or `Success` once the fetch has ended, in whatever way.
    virtual ConfigRequestStatus RequestStatus() const = 0;
};

}  // namespace Veskar::Game
