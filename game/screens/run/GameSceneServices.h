/*
 * Gathers references to the services of a run, so that a state takes one argument instead of many.
 * The states keep a copy of the struct; this copies references, not services, so they work on the
 * same objects and own none of them.
 */
#pragma once

#include "game/arena/sceneservices/ApplicationPauseService.h"
#include "game/arena/sceneservices/SettingsService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/common/toasts/ToastTrigger.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/progress/run/GameTransitionData.h"
#include "game/progress/run/RunRecord.h"

namespace Veskar::Game::Services::Analytics {
// A declaration is enough for a reference member. A file that calls one of these services includes
// its header itself, as FSGame.cpp does.
class AnalyticsService;
class ArenaTelemetry;
class FPSMonitorService;
}  // namespace Veskar::Game::Services::Analytics

namespace Veskar::Mirel::Game::Squads {
class SquadService;
}
namespace Veskar::Mirel::Game::PlayOn {
class PlayOnService;
}
namespace Veskar::Mirel::Game::Tutorial {
class TutorialService;
}

namespace Veskar::Mirel::Game {

class ActiveAccountService;
class GearService;
class RateAppGameService;
class UnlockFeatureService;

/// What the arena's scene hands to its screens. All of it lasts as long as the scene is in play.
struct GameSceneServices {
    ActiveAccountService& GameAccountService;
    // The qualified type is needed where a member bears the name of its type: without it the name
    // would change its meaning inside the struct, which compilers may reject.
    Game::ArenaRewardsService& ArenaRewardsService;
    Game::GearService& GearService;
    Game::UnlockFeatureService& UnlockFeatureService;
    Tutorial::TutorialService& TutorialService;
    Game::RateAppGameService& RateAppGameService;
    Services::TimeScaleService& TimeScaleService;
    Game::GameTransitionData& GameTransitionData;
    Game::RunRecord& RunRecord;
    Game::ToastTrigger& ToastTrigger;
    Squads::SquadService& SquadService;
    PlayOn::PlayOnService& PlayOnService;
    Game::ApplicationPauseService& ApplicationPauseService;
    Game::SettingsService& SettingsService;
    Veskar::Game::Services::Analytics::AnalyticsService& AnalyticsService;
    Veskar::Game::Services::Analytics::ArenaTelemetry& ArenaTelemetry;
    Veskar::Game::Services::Analytics::FPSMonitorService& FPSMonitorService;
};

}  // namespace Veskar::Mirel::Game
