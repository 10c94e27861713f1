#pragma once

#include "engine/base/Clock.h"
#include "engine/base/Task.h"
#include "framework/service/IService.h"

namespace Veskar::Core::ConnectivityService {
struct IConnectivityService;
}
namespace Veskar::GameManager {
class GameManagerService;
}
namespace Veskar::Mirel::Game {
class GameAccountService;
}

namespace Veskar::Game {

/// Asks whether the player's other phone has played on: whenever the game returns to the front, as each menu and run
/// opens, as a screen of the menu does if the last question is older than a minute, and when the cloud takes no save.
/// Where nobody answers, it asks again as the network returns. If the other phone has, whatever is going on here gives
/// way, and the game starts again. The start itself asks on its own.
class OtherPhoneWatch final : public Framework::Service::IService, public Referable {
public:
    OtherPhoneWatch(Mirel::Game::GameAccountService& accounts, GameManager::GameManagerService& sdk,
                    Core::ConnectivityService::IConnectivityService& connectivity);

private:
    void Ask();
    void StartAgain();

    Mirel::Game::GameAccountService& _accounts;
    GameManager::GameManagerService& _sdk;
    AnyTask _connecting;
    Task<bool> _asking;  // the latest; false when it could not be done
    Stopwatch _sinceAsked;
};

}  // namespace Veskar::Game
