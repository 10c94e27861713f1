#pragma once

// The deferred initialisers. The start-up flow starts the first; `GameAppMono` chains the others to its end, and takes
// each out of the registry when it is done.

#include "game/shell/BaseDeferredInitialiseService.h"

namespace Veskar::Core::ContentEngineService {
class ContentEngineService;
}
namespace Veskar::Core::RemoteSettingsService {
class RemoteSettingsService;
}
namespace Veskar::Core::TimeService {
class TimeService;
}
namespace Veskar::GameManager {
class GameManagerService;
}

namespace Veskar::Game {

class GameDLCService;
struct ICloudServices;

/// Connects online and asks the server for the time. The game plays on whatever comes of either.
class DeferredGameManagerService final : public BaseDeferredInitialiseService {
public:
    DeferredGameManagerService(GameManager::GameManagerService& gmService, Core::TimeService::TimeService& timeService)
        : _gmService(gmService), _timeService(timeService) {}

private:
    std::shared_ptr<Sequence> CreateSequence() override;

    GameManager::GameManagerService& _gmService;
    Core::TimeService::TimeService& _timeService;
};

/// Fetches the live content, then lays it over the settings.
class DeferredContentEngineService final : public BaseDeferredInitialiseService {
public:
    DeferredContentEngineService(GameManager::GameManagerService& gameManagerService,
                                 Core::ContentEngineService::ContentEngineService& contentEngineService,
                                 Core::RemoteSettingsService::RemoteSettingsService& remoteSettingsService)
        : _gameManagerService(gameManagerService),
          _contentEngineService(contentEngineService),
          _remoteSettingsService(remoteSettingsService) {}

private:
    std::shared_ptr<Sequence> CreateSequence() override;

    GameManager::GameManagerService& _gameManagerService;
    Core::ContentEngineService::ContentEngineService& _contentEngineService;
    Core::RemoteSettingsService::RemoteSettingsService& _remoteSettingsService;
};

/// Initialises the engine's cloud, which may be null.
class DeferredOrvaneService final : public BaseDeferredInitialiseService {
public:
    explicit DeferredOrvaneService(std::shared_ptr<ICloudServices> cloud) : _cloud(std::move(cloud)) {}

private:
    std::shared_ptr<Sequence> CreateSequence() override;

    std::shared_ptr<ICloudServices> _cloud;
};

/// Loads the manifests and sets the downloads going. A game that ships whole leaves it out of the chain.
class DeferredDLCService final : public BaseDeferredInitialiseService {
public:
    explicit DeferredDLCService(GameDLCService& gameDLCService) : _gameDLCService(gameDLCService) {}

private:
    std::shared_ptr<Sequence> CreateSequence() override;

    GameDLCService& _gameDLCService;
};

}  // namespace Veskar::Game
