#include "game/shell/OtherPhoneWatch.h"

#include "engine/device/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/SceneMono.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/run/GameTransitionData.h"
#include "gmsdk/container/GameManagerService.h"
#include "services/connectivityservice/IConnectivityService.h"

namespace Veskar::Game {
namespace {

constexpr double k_secondsUntilOld = 60;

}  // namespace

OtherPhoneWatch::OtherPhoneWatch(Mirel::Game::GameAccountService& accounts, GameManager::GameManagerService& sdk,
                                 Core::ConnectivityService::IConnectivityService& connectivity)
    : _accounts(accounts), _sdk(sdk) {
    Scenes::OnLoaded().Subscribe(this, [this] {
        Ask();
        auto* scene = Framework::Flow::Mono::SceneMono::Instance();
        if (!scene || Scenes::ActiveName() != Mirel::Game::MainSceneName) return;
        scene->Stack().FlowStackTopStateChangedEvent.Subscribe(this, [this] {
            if (_sinceAsked.Seconds() > k_secondsUntilOld) Ask();
        });
    });
    Lifecycle::OnFocus().Subscribe(this, [this](bool hasFocus) {
        if (hasFocus) Ask();
    });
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

    _sinceAsked.Restart();
    // A question that is still under way may be from before the phone was laid aside.
    if (_sdk.IsOffline() && _connecting.HasEnded()) _connecting = _sdk.Connect(/*forceOfflineMode=*/false);
    _asking = _accounts.CatchUpAsync(_connecting);
    _asking.WhenEnded(this, [this] {
        if (_accounts.IsOvertaken()) StartAgain();
    });
}

void OtherPhoneWatch::StartAgain() {
    Scenes::Load(Mirel::Game::StartupSceneName);
}

}  // namespace Veskar::Game
