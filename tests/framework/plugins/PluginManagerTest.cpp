/*
 * Registers five plugin types and starts one category twice, to see which types the manager takes
 * up and how it treats one that throws. The logged warnings and the statuses left on the installed
 * plugins give the answer.
 */
#include "engine/reflect/TypeRegistry.h"
#include "framework/plugins/PluginManager.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Plugins {

using Framework::Plugins::PluginCategory;
using Framework::Plugins::PluginDefinition;

struct Broken : PluginDefinition {
    Broken() { Name = "Broken"; }
    void Initialise() override { throw Error("no key"); }
    ORVANE_MEMBERS(Broken, (PluginDefinition))
};

struct Sound : PluginDefinition {
    Sound() { Name = "Sound"; }
    ORVANE_MEMBERS(Sound, (PluginDefinition))
};

struct Adverts : PluginDefinition {
    Adverts() { Category = PluginCategory::Ads; }
    ORVANE_MEMBERS(Adverts, (PluginDefinition))
};

// Has no default constructor, so it is registered but does not turn up among the installed
// plugins.
struct NeedsKey : PluginDefinition {
    explicit NeedsKey(int) {}
    ORVANE_MEMBERS(NeedsKey, (PluginDefinition))
};

namespace Deeper {
// Can be constructed by default, yet it lies one namespace deeper than the others and is not
// installed either.
struct Stray : PluginDefinition {
    ORVANE_MEMBERS(Stray, (PluginDefinition))
};
}  // namespace Deeper

TEST(PluginManager, StartsEachPluginOfACategoryOnceAndGoesOnAfterAFailure) {
    TestWorld world({.Registrations = {[](TypeRegistry& types) {
                         types.Add<Broken>();
                         types.Add<NeedsKey>();
                         types.Add<Deeper::Stray>();
                         types.Add<Sound>();
                         types.Add<Adverts>();
                     }}});
    world.ExpectWarning("Failed to initialize plugin: Broken because of exception 'no key'");
    world.ExpectWarning("'Broken' which is already in the state 'FailedToInitialize'");
    world.ExpectWarning("'Sound' which is already in the state 'Initialized'");

    Framework::Plugins::PluginManager manager;
    manager.Initialise(PluginCategory::Social);
    // Starts nothing again: the failed plugin and the running one are both turned away with a
    // warning, so "no key" is logged once.
    manager.Initialise(PluginCategory::Social);

    using enum Framework::Plugins::PluginStatus;
    std::vector<Framework::Plugins::PluginStatus> statuses;
    for (const auto& plugin : manager.InstalledPlugins()) statuses.push_back(plugin->Status);
    // In order of registration: Broken, Sound, then Adverts, which still waits because its
    // category was not asked for.
    EXPECT_THAT(statuses, testing::ElementsAre(FailedToInitialize, Initialized, WaitingForInitialization));
    EXPECT_EQ(world.CountLogged("no key"), 1);
}

}  // namespace Veskar::Plugins
