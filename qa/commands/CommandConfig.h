#pragma once

// A remote command: the message that asks for it, and the object that is built from that and executed once.

#include <functional>
#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "engine/json/JsonValue.h"
#include "engine/reflect/TypeInfo.h"

namespace Veskar::RemoteCommandService {

/// `{"Name": "Tap", "Config": {"ButtonName": "Play"}}`
struct CommandConfig {
    std::string Name;
    JsonValue Config = JsonValue::Object();  // or null

    static void Describe(RulesOf<CommandConfig>& rules);
    ORVANE_MEMBERS(CommandConfig, (), Name, Config)
};

/// Changes the members of a command's own record that `config` names. Throws for null, and for what does not fit.
void ReadConfig(const JsonValue& config, const TypeInfo& type, void* record);

struct IWebsocketCommand {
    virtual ~IWebsocketCommand() = default;

    /// Fails by throwing.
    virtual void Execute() = 0;
};

using CommandCreator = std::function<std::shared_ptr<IWebsocketCommand>(const CommandConfig&)>;
using CommandsByName = OrderedMap<std::string, std::shared_ptr<IWebsocketCommand>>;

/// A creator for a class that is built from the message's "Config".
template <class Command>
std::shared_ptr<IWebsocketCommand> CreateFromConfig(const CommandConfig& message) {
    return std::make_shared<Command>(message.Config);
}

/// Names are compared exactly.
struct ICommandRegistry {
    virtual ~ICommandRegistry() = default;

    /// A name that is taken gets the new creator, and keeps its place.
    virtual void RegisterCommand(const std::string& commandKey, CommandCreator creator) = 0;
    virtual void UnregisterCommand(const std::string& commandKey) = 0;
    /// Builds one of each, with its defaults.
    virtual CommandsByName GetRegisteredCommands() const = 0;
};

}  // namespace Veskar::RemoteCommandService
