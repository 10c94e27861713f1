#pragma once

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
    /// 0.0 when the application's version cannot be read.
    static Version GetCurrentVersion() { return Version::Parse(Device::AppVersion()).value_or(Version()); }

    ORVANE_MEMBERS(OrvaneRemoteData, (Asset), staging, production)
};

}  // namespace Veskar::Game
