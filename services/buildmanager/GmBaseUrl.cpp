/*
 * Resolves the game server's domain in steps: one named in the global settings wins, and otherwise
 * the build's environment is mapped to a kind of domain and that to a name. Only production lets
 * the server group, kept in an asset of its own, decide the name. Each switch has a default, so an
 * unexpected value still gives a domain.
 */
#include "services/buildmanager/GmBaseUrl.h"

#include "engine/assets/Require.h"
#include "engine/base/Global.h"
#include "services/buildmanager/BuildData.h"

namespace Veskar::GameManager {
namespace {

// Reserved names that lead nowhere. Whoever runs a game server puts theirs here.
constexpr const char* k_developmentDomain = "development.veskar.example";
constexpr const char* k_integrationDomain = "integration.veskar.example";
constexpr const char* k_stagingDomain = "staging.veskar.example";
constexpr const char* k_productionDomain = "veskar.example";
constexpr const char* k_halvidDomain = "halvid.example";
constexpr const char* k_corvaleDomain = "corvale.veskar.example";
constexpr const char* k_dunmereDomain = "dunmere.veskar.example";

}  // namespace

std::string GmBaseUrl::Domain() {
    if (const std::string& domain = Global<ServerSettings>().Domain; !domain.empty()) return domain;
    return GetDomain(GetGameManagerEnvironmentFromDomain(static_cast<int>(BuildManager::Build::Data().GMEnvironment)));
}

std::string GmBaseUrl::GetDomain(GameManagerDomain domain) {
    // Required before the kind of domain is looked at, so the asset has to be there even for
    // development, where the group plays no part.
    const auto& settings = Assets::Require<GmServerGroupSettings>(GmServerGroupSettings::ResourcePath);
    return MapBaseDomainFromSettings(settings.gmServerGroup, domain);
}

GameManagerDomain GmBaseUrl::GetGameManagerEnvironmentFromDomain(int value) {
    using Environment = BuildManager::GameManagerEnvironment;
    // The two enums number their values differently, so a plain cast between them would be wrong:
    // `Production` is 4 in the build's environment and 3 in `GameManagerDomain`.
    switch (static_cast<Environment>(value)) {
        case Environment::Development: return GameManagerDomain::Development;
        case Environment::Staging: return GameManagerDomain::Staging;
        case Environment::Production: return GameManagerDomain::Production;
        // `Disabled`, `Integration` and numbers outside the enum all end here.
        default: return GameManagerDomain::Integration;
    }
}

std::string GmBaseUrl::MapBaseDomainFromSettings(GmServerGroup group, GameManagerDomain domain) {
    switch (domain) {
        case GameManagerDomain::Development: return k_developmentDomain;
        case GameManagerDomain::Staging: return k_stagingDomain;
        case GameManagerDomain::Production: return MapServerGroup(group);
        default: return k_integrationDomain;
    }
}

std::string GmBaseUrl::MapServerGroup(GmServerGroup group) {
    switch (group) {
        case GmServerGroup::Halvid: return k_halvidDomain;
        case GmServerGroup::VeskarCORVALE: return k_corvaleDomain;
        case GmServerGroup::VeskarDUNMERE: return k_dunmereDomain;
        // `Veskar`, the group that the settings start with, is served by this case.
        default: return k_productionDomain;
    }
}

}  // namespace Veskar::GameManager
