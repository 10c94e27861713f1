/*
 * Turns a command's name and settings into an object, runs it once and reports success as a bool.
 * The factory maps names to creators and throws for a name it lacks. The handler catches that as
 * well as whatever a creator or command throws, so one failing command does not disturb its
 * caller.
 */
#include "qa/commands/WebsocketCommandHandler.h"

#include "framework/debug/DebugManager.h"

namespace Veskar::RemoteCommandService {
namespace {

const auto k_commandHandlerLog = Core::Debug::DebugManager::GetDebug<WebsocketCommandHandler>();

}  // namespace

void WebsocketCommandFactory::RegisterCommand(const std::string& commandKey, CommandCreator creator) {
    // A name registered twice keeps just the later creator.
    _commandCreators[commandKey] = std::move(creator);
}

CommandsByName WebsocketCommandFactory::GetRegisteredCommands() const {
    CommandsByName commands;
    // Listing builds an instance of each command from an empty config, so a constructor should
    // leave effects on the game to Execute.
    for (const auto& [name, create] : _commandCreators) commands[name] = create({});
    return commands;
}

std::shared_ptr<IWebsocketCommand> WebsocketCommandFactory::CreateCommand(const CommandConfig& config) const {
    const CommandCreator* create = _commandCreators.Find(config.Name);
    if (!create) throw UnknownCommandError(config.Name);
    return (*create)(config);
}

bool WebsocketCommandHandler::TryExecuteCommand(const CommandConfig& commandConfig) {
    try {
        // The handler holds the command only until Execute returns.
        _commandFactory->CreateCommand(commandConfig)->Execute();
        return true;
    } catch (const UnknownCommandError&) {
        k_commandHandlerLog->Error("[WebsocketCommandHandler] No command registered to Name: " + commandConfig.Name,
                                   std::current_exception());
    } catch (...) {
        k_commandHandlerLog->Error("[WebsocketCommandHandler] Error executing command: " + commandConfig.Name,
                                   std::current_exception());
    }
    return false;
}

}  // namespace Veskar::RemoteCommandService
