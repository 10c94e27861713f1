#include "game/shell/StartupSceneMono.h"

#include "analytics/diagnostics/PerformanceTrackerService.h"
#include "engine/assets/Require.h"
#include "engine/base/Global.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/screens/run/TransitionScreen.h"

namespace Veskar::Mirel::Game {
namespace {

using Veskar::Game::Services::Analytics::AnalyticsService;

constexpr int k_targetFrameRate = 60;

}  // namespace

void StartupSceneMono::Kickstart() {
    SceneMono::Kickstart();
    Lifecycle::SetFrameRateTarget(k_targetFrameRate);
    Input::SetMultiTouchEnabled(false);
    if (auto* analytics = AppService<AnalyticsService>()) analytics->SetPlayerData(_playerData);

    if (auto* performance = Core::Services::ServiceManager::Get<Performance::PerformanceTrackerService>()) {
        performance->OnApplicationLoadingComplete();
        performance->StartGameplayTracking();
    }

    FillTransitionData();
    Stack().Push(std::make_shared<FSTransitionScreen>(GameSceneName, *_gameTransitionData));
}

void StartupSceneMono::FillTransitionData() {
    ArenaData& arena = Assets::Require<ArenaData>(Global<StartupSettings>().ArenaPath);
    arena.SetDefaultTroopers();
    _playerData->EquipDefaultPrimaryWeapon();
    _playerData->BaseDamage.Initialise();

    _gameTransitionData->ArenaData = &arena;
    _gameTransitionData->PlayerData = _playerData;
    _gameTransitionData->StartingWaveIndex = 0;
    _gameTransitionData->ArenaProgressionIndex = GameTransitionData::FirstArenaIndex;
}

}  // namespace Veskar::Mirel::Game
