#include "game/shell/OtherPhoneWatch.h"

#include "engine/scene/Scenes.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/run/GameTransitionData.h"
#include "gmsdk/container/GameManagerService.h"

namespace Veskar::Game {

OtherPhoneWatch::OtherPhoneWatch(Mirel::Game::GameAccountService& accounts, GameManager::GameManagerService& sdk)
    : _accounts(accounts), _sdk(sdk) {
    Scenes::OnLoaded().Subscribe(this, [this] { Ask(); });
    accounts.OnOvertaken.Subscribe(this, [] { Scenes::Load(Mirel::Game::StartupSceneName); });
}

void OtherPhoneWatch::Ask() {
    const bool isStarting = Scenes::ActiveName() == Mirel::Game::StartupSceneName;  // which asks by itself
    if (isStarting || !_connecting.HasEnded()) return;
    if (!_sdk.IsOffline()) return _accounts.CatchUp();

    _connecting = _sdk.Connect(/*forceOfflineMode=*/false);
    _connecting.WhenEnded(this, [this] { _accounts.CatchUp(); });
}

}  // namespace Veskar::Game
