#include "game/shell/startup/FSFtueTransition.h"

#include "engine/scene/Scenes.h"
#include "framework/logging/LogUtils.h"
#include "game/combat/hero/PlayerData.h"
#include "game/common/stats/StatModifierSystem.h"
#include "game/economy/saving/GameAccountService.h"
#include "game/progress/arenas/ArenaProgressionData.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/telemetry/AnalyticsService.h"
#include "game/progress/upgrades/SquadUpgradeService.h"
#include "game/screens/run/StartRun.h"

namespace Veskar::Mirel::Game {

void FSFtueTransition::StateEntry_Active() {
    FSBase::StateEntry_Active();

    // Not registered: analytics keeps it until the main scene has made its own.
    const auto squad =
        std::make_shared<SquadUpgradeService>(_services.SquadUpgradeGlobalData, _services.GameAccountService,
                                              Stats::StatModifierSystem::GetInstance(), _services.AnalyticsService);
    _services.AnalyticsService.SetSquadUpgradeService(squad);
    _services.PlayerData.EquipDefaultPrimaryWeapon();
    StartRun(_services.ArenaProgressionData.FtueArena(), {.Account = *_services.GameAccountService.ActiveAccount(),
                                                          .Arenas = _services.ArenaProgressionData,
                                                          .Squad = *squad,
                                                          .Analytics = _services.AnalyticsService,
                                                          .TransitionData = _services.GameTransitionData});

    Scenes::LoadAsync(GameSceneName);
    Framework::Logging::LogUtils::DebugLog("Trigger Load Scene");
}

}  // namespace Veskar::Mirel::Game
