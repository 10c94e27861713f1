#include "engine/assets/Require.h"
#include "services/buildmanager/BuildData.h"
#include "services/buildmanager/GmBaseUrl.h"
#include "services/buildmanager/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::GameManager {

using BuildManager::Build;

TEST(BuildData, ChoosesTheDomainByEnvironmentAndOnlyInProductionByGroup) {
    TestWorld world({.Registrations = {BuildManager::RegisterTypes}});
    using enum BuildManager::GameManagerEnvironment;
    const struct {
        BuildManager::GameManagerEnvironment Environment;
        GmServerGroup Group;
        const char* Domain;
    } cases[] = {
        {Production, GmServerGroup::Veskar, "veskar.example"},
        {Production, GmServerGroup::Halvid, "halvid.example"},
        {Production, GmServerGroup{9}, "veskar.example"},
        {Development, GmServerGroup::Halvid, "development.veskar.example"},
        {Staging, GmServerGroup::Halvid, "staging.veskar.example"},
        {Disabled, GmServerGroup::Veskar, "integration.veskar.example"},
        {BuildManager::GameManagerEnvironment{5}, GmServerGroup::Veskar, "integration.veskar.example"},
    };
    for (const auto& [environment, group, domain] : cases) {
        Build::Data().GMEnvironment = environment;
        Assets::Require<GmServerGroupSettings>(GmServerGroupSettings::ResourcePath).gmServerGroup = group;
        EXPECT_EQ(GmBaseUrl::Domain(), domain);
    }
}

}  // namespace Veskar::GameManager
