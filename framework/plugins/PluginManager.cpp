/*
 * Collects the plugin definitions through reflection and starts those of one category in list
 * order. Each moves from waiting to initialising and then to initialised or failed, and nothing
 * here moves it back, so a failed one is not tried again. An exception derived from
 * `std::exception` is logged and the loop goes on to the next plugin.
 */
#include "framework/plugins/PluginManager.h"

#include "engine/base/Clock.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "framework/utils/TypeUtils.h"

namespace Veskar::Framework::Plugins {
namespace {

constexpr const char* k_pluginsNameSpace = "Veskar.Plugins";

void InitialiseOnce(PluginDefinition& plugin) {
    // Starting a category a second time therefore only logs a warning for each of its plugins.
    if (plugin.Status != PluginStatus::WaitingForInitialization) {
        Log::Warning(Format("[PluginManager] Trying to initialise the plugin '{0}' which is already in the state '{1}'",
                            plugin.Name, plugin.Status));
        return;
    }

    plugin.Status = PluginStatus::Initializing;
    try {
        plugin.InitialiseMeasured();
        plugin.Status = PluginStatus::Initialized;
    } catch (const std::exception& failure) {
        Log::Warning(Format("[PluginManager] Failed to initialize plugin: {0} because of exception '{1}'", plugin.Name,
                            failure.what()));
        plugin.Status = PluginStatus::FailedToInitialize;
    }
}

}  // namespace

std::string PluginDefinition::ToString() const {
    return Format("Plugin {0}.{1} v.{2}", Category, Name, Version);
}

void PluginDefinition::InitialiseMeasured() {
    const Stopwatch stopwatch = Stopwatch::StartNew();
    Initialise();
    // Cut to whole milliseconds: 0.0127 s gives 12. When `Initialise` throws, this is not reached
    // and the time keeps its old value.
    InitializationTimeMs = static_cast<std::int64_t>(stopwatch.Seconds() * 1000);
}

PluginManager::Definitions PluginManager::GetImportedPlugins() {
    Definitions plugins;
    for (const TypeInfo* type : Utils::TypeUtils::FindAllDerivedTypes(typeid(PluginDefinition))) {
        // Takes only what can be made and sits directly in the namespace: "Veskar.Plugins.Ads.Foo"
        // with the name "Foo" does not match "Veskar.Plugins.Foo".
        if (type->Create && type->FullName == Format("{0}.{1}", k_pluginsNameSpace, type->Name))
            plugins.push_back(Utils::TypeUtils::CreateInstance<PluginDefinition>(*type));
    }
    return plugins;
}

void PluginManager::Initialise(PluginCategory category) {
    for (const auto& plugin : _installedPlugins)
        if (plugin->Category == category) InitialiseOnce(*plugin);
}

}  // namespace Veskar::Framework::Plugins
