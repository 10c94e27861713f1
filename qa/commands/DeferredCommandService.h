#pragma once

#include "game/shell/BaseDeferredInitialiseService.h"

namespace Veskar::RemoteCommandService {
struct ICommandService;
}

namespace Veskar::Game {

/// Registers the game's commands, and has the service connect if that is enabled.
class DeferredCommandService final : public BaseDeferredInitialiseService {
public:
    explicit DeferredCommandService(RemoteCommandService::ICommandService& commandService)
        : _commandService(commandService) {}

private:
    std::shared_ptr<Sequence> CreateSequence() override;
    AnyTask Init();
    void RegisterCommands();

    RemoteCommandService::ICommandService& _commandService;
};

}  // namespace Veskar::Game
