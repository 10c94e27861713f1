#include "game/shell/MainSceneMono.h"

#include "engine/assets/Require.h"
#include "engine/base/Global.h"
#include "engine/scene/Scenes.h"
#include "framework/flow/FlowStack.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/gear/GearService.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/unlocks/UnlockFeatureService.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "game/screens/run/StartRun.h"
#include "game/screens/run/TransitionScreen.h"
#include "game/shell/StartupSettings.h"

namespace Veskar::Mirel::Game {

using Veskar::Game::Services::Analytics::AnalyticsService;

void MainSceneMono::Kickstart() {
    SceneMono::Kickstart();
    // As the program's first scene, it has no account yet.
    GameAccount* account = AppService<GameAccountService>()->ActiveAccount().get();
    if (!account) return Scenes::Load(StartupSceneName);

    Stats::StatModifierSystem::GetInstance().ClearAllStatModifiers();
    AppService<GearService>()->LoadExistingGear();
    const SquadUpgradeService& squad = GetSquadUpgradeService();
    AppService<UnlockFeatureService>()->CheckAll();

    StartRun(NextArena(*account), {.Account = *account,
                                   .Arenas = *_arenaProgressionData,
                                   .Squad = squad,
                                   .Analytics = *AppService<AnalyticsService>(),
                                   .TransitionData = *_gameTransitionData});
    Stack().Push(std::make_shared<FSTransitionScreen>(GameSceneName, *_gameTransitionData));
}

SquadUpgradeService& MainSceneMono::GetSquadUpgradeService() const {
    if (auto* squad = AppService<SquadUpgradeService>()) {
        squad->LoadExistingUpgrades(/*applyUpgrades=*/true);
        return *squad;
    }
    AnalyticsService& analytics = *AppService<AnalyticsService>();
    const auto squad =
        std::make_shared<SquadUpgradeService>(*_squadUpgradeGlobalData, *AppService<GameAccountService>(),
                                              Stats::StatModifierSystem::GetInstance(), analytics);
    Framework::Flow::Mono::AppMono::Instance()->ServiceManager().AddService(squad);
    analytics.SetSquadUpgradeService(squad);
    return *squad;
}

ArenaData& MainSceneMono::NextArena(const GameAccount& account) const {
    const std::string& chosen = Global<StartupSettings>().ArenaPath;
    if (!chosen.empty()) return Assets::Require<ArenaData>(chosen);
    return _arenaProgressionData->FurthestUnlockedArena(account.ArenaAccountProgression.GetMaxUnlockedArena());
}

}  // namespace Veskar::Mirel::Game
