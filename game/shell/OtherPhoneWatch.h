#pragma once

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

/// Asks whether the player's other phone has played on, whenever the game returns to the front, as each menu and run
/// opens, and when the cloud takes no save. Then whatever is going on here gives way, and the game starts again. It
/// also mends a start that found no cloud: where nobody answers, it asks again as the network returns. Made once that
/// start has done its own asking.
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
};

}  // namespace Veskar::Game
