#include "game/shell/OtherPhoneWatch.h"

#include "engine/base/Tasks.h"
#include "engine/scene/Scenes.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/run/GameTransitionData.h"
#include "gmsdk/container/GameManagerService.h"
#include "services/connectivityservice/IConnectivityService.h"

namespace Veskar::Game {

OtherPhoneWatch::OtherPhoneWatch(Mirel::Game::GameAccountService& accounts, GameManager::GameManagerService& sdk,
                                 Core::ConnectivityService::IConnectivityService& connectivity)
    : _accounts(accounts), _sdk(sdk), _connectivity(connectivity) {
    Scenes::OnLoaded().Subscribe(this, [this] { Ask(); });
    accounts.OnCloudMissed.Subscribe(this, [this] {
        if (!_sdk.IsOffline()) Ask();
    });
    connectivity.OnConnectionStatusChanged().Subscribe(this, [this](bool isOnline) {
        const bool isAnswered = _asking && _asking.HasSucceeded() && _asking.Result();
        if (isOnline && !isAnswered) Ask();
    });
}

void OtherPhoneWatch::Ask() {
    if (Scenes::ActiveName() == Mirel::Game::StartupSceneName) return;  // which asks by itself
    if (_accounts.IsOvertaken()) return StartAgain();                   // another scene was on its way

    // A question that is still under way may be from before the phone was laid aside.
    if (_connecting.HasEnded()) _connecting = Connect();
    _asking = _accounts.CatchUpAsync(_connecting);
    _asking.WhenEnded(this, [this] {
        if (_accounts.IsOvertaken()) StartAgain();
    });
}

/// A failure of a moment ago still counts as "offline", even if the phone has slept since.
Task<> OtherPhoneWatch::Connect() {
    const Ref self(this);
    const double shelfLife = _connectivity.ErrorShelfLifeInMilliseconds() / 1000.0;
    if (!_connectivity.ConnectionStatus() && _connectivity.NetworkType() != Reachability::None)
        co_await Delay(shelfLife);
    if (self && _sdk.IsOffline()) co_await _sdk.Connect(/*forceOfflineMode=*/false);
}

void OtherPhoneWatch::StartAgain() {
    Scenes::Load(Mirel::Game::StartupSceneName);
}

}  // namespace Veskar::Game
