#pragma once

#include <optional>
#include <string>

#include "engine/assets/Asset.h"
#include "engine/base/Version.h"
#include "engine/device/Device.h"
#include "engine/reflect/Members.h"

namespace Veskar::Game {

struct RemoteEnvironment {
    std::string environmentId;

    ORVANE_MEMBERS(RemoteEnvironment, (), environmentId)
};

/// Which of the cloud's environments a build asks for its configuration.
struct OrvaneRemoteData : Asset {
    RemoteEnvironment staging;
    RemoteEnvironment production;

    const RemoteEnvironment& GetEnvironment() const { return Device::IsDebugBuild() ? staging : production; }
    /// None when the application's version is no version.
    static std::optional<Version> GetCurrentVersion() { return Version::Parse(Device::AppVersion()); }

    ORVANE_MEMBERS(OrvaneRemoteData, (Asset), staging, production)
};

}  // namespace Veskar::Game
