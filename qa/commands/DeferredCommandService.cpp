/*
 * Adds the game's remote commands to the command service and starts that service, as the one step
 * of the sequence it returns.
 */
#include "qa/commands/DeferredCommandService.h"

#include "qa/commands/GameCommands.h"
#include "qa/commands/WebsocketCommandService.h"

namespace Veskar::Game {

auto DeferredCommandService::CreateSequence() -> std::shared_ptr<Sequence> {
    return InOrder("deferred-command-service-init", {{"command-service-initialise", [this] { return Init(); }}});
}

AnyTask DeferredCommandService::Init() {
    RegisterCommands();
    // Registration comes first, so the commands are added even when the service is already
    // initialised; only its start is skipped.
    if (_commandService.IsInitialised()) return Task<>();
    return _commandService.Init();
}

void DeferredCommandService::RegisterCommands() {
    namespace Remote = RemoteCommandService;
    _commandService.RegisterCommand("Benchmark", Remote::CreateFromConfig<Remote::BenchmarkCommand>);
    _commandService.RegisterCommand("Tap", Remote::CreateFromConfig<Remote::ButtonTapperCommand>);
    // Takes nothing from the message, so it has its own creator instead of the shared template.
    _commandService.RegisterCommand(
        "GetSettings", [](const Remote::CommandConfig&) { return std::make_shared<Remote::SettingsCheckCommand>(); });
    _commandService.RegisterCommand("ArenaMove", Remote::CreateFromConfig<Remote::ArenaInputCommand>);
}

}  // namespace Veskar::Game
