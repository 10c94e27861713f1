#pragma once

// Chooses the domain of the game server, from the build's environment and, in production, its server group.

#include <string>

#include "engine/assets/Asset.h"
#include "engine/base/Orvane.h"
#include "engine/reflect/Members.h"

namespace Veskar::GameManager {

enum class GameManagerDomain { Development, Integration, Staging, Production };

enum class GmServerGroup { Veskar, Halvid, VeskarCORVALE, VeskarDUNMERE };
ORVANE_ENUM(GmServerGroup, Veskar, Halvid, VeskarCORVALE, VeskarDUNMERE)

struct GmServerGroupSettings : Asset {
    static constexpr const char* ResourcePath = "VeskarPlugins/GmServerGroupConfig";

    GmServerGroup gmServerGroup = GmServerGroup::Veskar;

    ORVANE_MEMBERS(GmServerGroupSettings, (Asset), gmServerGroup)
};

/// `Global<ServerSettings>()`, set before the application is made. What is empty is as the build has it.
struct ServerSettings {
    std::string GameCode;
    std::string Domain;
};

/// Domains have no scheme and no "api.".
struct GmBaseUrl {
    /// The one that is set, or else that of this build.
    static std::string Domain();
    static std::string GetDomain(GameManagerDomain domain);

    /// From the number of a `GameManagerEnvironment`. One that names no domain gives `Integration`.
    static GameManagerDomain GetGameManagerEnvironmentFromDomain(int value);
    static std::string MapBaseDomainFromSettings(GmServerGroup group, GameManagerDomain domain);
    static std::string MapServerGroup(GmServerGroup group);
};

}  // namespace Veskar::GameManager
