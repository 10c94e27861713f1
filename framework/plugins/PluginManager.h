#pragma once

// Outside SDKs are each wrapped in a definition: a registered class in the namespace `Veskar::Plugins` that can be made
// without arguments. The manager finds them in the order of their registration and starts them a category at a time,
// each once at most. One that fails is logged and left behind.

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Orvane.h"
#include "engine/reflect/Members.h"

namespace Veskar::Framework::Plugins {

enum class PluginCategory { Social, Ads, Debug, Analytics, Other };
ORVANE_ENUM(PluginCategory, Social, Ads, Debug, Analytics, Other)

enum class PluginStatus { WaitingForInitialization, Initializing, FailedToInitialize, Initialized };
ORVANE_ENUM(PluginStatus, WaitingForInitialization, Initializing, FailedToInitialize, Initialized)

/// A definition gives itself name, category and version, and overrides `Initialise`.
struct PluginDefinition {
    virtual ~PluginDefinition() = default;

    virtual std::string ToString() const;
    virtual bool IsInstalled() const { return true; }
    virtual void Initialise() {}
    virtual void Install() {}

    void InitialiseMeasured();
    void SetInEditorPath(const char* filePath) {
        if (filePath) InEditorPath = filePath;
    }

    std::string Name;
    std::string InEditorPath;
    PluginCategory Category = PluginCategory::Social;
    std::string Version;
    PluginStatus Status = PluginStatus::WaitingForInitialization;
    std::int64_t InitializationTimeMs = 0;
    std::string PluginConfig;

    ORVANE_MEMBERS(PluginDefinition, ())
};

class PluginManager {
public:
    using Definitions = std::vector<std::unique_ptr<PluginDefinition>>;

    /// A new one of each.
    static Definitions GetImportedPlugins();

    void Initialise(PluginCategory category);
    const Definitions& InstalledPlugins() const { return _installedPlugins; }

private:
    Definitions _installedPlugins = GetImportedPlugins();
};

}  // namespace Veskar::Framework::Plugins
