#pragma once

// From a message to its deed: the factory knows a creator for each name, and the handler runs what that builds.

#include "engine/base/Errors.h"
#include "qa/commands/CommandConfig.h"

namespace Veskar::RemoteCommandService {

struct UnknownCommandError : ArgumentError {
    explicit UnknownCommandError(const std::string& name)
        : ArgumentError("config", "No command registered for: " + name) {}
};

struct ICommandFactory : ICommandRegistry {
    /// Throws an `UnknownCommandError`, or what the creator throws.
    virtual std::shared_ptr<IWebsocketCommand> CreateCommand(const CommandConfig& config) const = 0;
};

class WebsocketCommandFactory final : public ICommandFactory {
public:
    void RegisterCommand(const std::string& commandKey, CommandCreator creator) override;
    void UnregisterCommand(const std::string& commandKey) override { _commandCreators.erase(commandKey); }
    CommandsByName GetRegisteredCommands() const override;
    std::shared_ptr<IWebsocketCommand> CreateCommand(const CommandConfig& config) const override;

private:
    OrderedMap<std::string, CommandCreator> _commandCreators;
};

struct ICommandHandler : ICommandRegistry {
    /// Inside the call. Whatever goes wrong is logged.
    virtual bool TryExecuteCommand(const CommandConfig& commandConfig) = 0;
};

class WebsocketCommandHandler final : public ICommandHandler {
public:
    explicit WebsocketCommandHandler(
        std::unique_ptr<ICommandFactory> commandFactory = std::make_unique<WebsocketCommandFactory>())
        : _commandFactory(std::move(commandFactory)) {}

    void RegisterCommand(const std::string& commandKey, CommandCreator creator) override {
        _commandFactory->RegisterCommand(commandKey, std::move(creator));
    }
    void UnregisterCommand(const std::string& commandKey) override { _commandFactory->UnregisterCommand(commandKey); }
    CommandsByName GetRegisteredCommands() const override { return _commandFactory->GetRegisteredCommands(); }
    bool TryExecuteCommand(const CommandConfig& commandConfig) override;

private:
    std::unique_ptr<ICommandFactory> _commandFactory;
};

}  // namespace Veskar::RemoteCommandService
