#pragma once

#include "game/rewards/ArenaRewardsService.h"
#include "game/sceneservices/ApplicationPauseService.h"
#include "game/sceneservices/SettingsService.h"
#include "game/shell/GameTransitionData.h"
#include "game/shell/RunRecord.h"
#include "game/timescale/TimeScaleService.h"
#include "game/toasts/ToastTrigger.h"

namespace Veskar::Mirel::Game {

/// What the arena's scene hands to its screens. All of it lasts as long as the scene is in play.
struct GameSceneServices {
    Game::ArenaRewardsService& ArenaRewardsService;
    Services::TimeScaleService& TimeScaleService;
    Game::GameTransitionData& GameTransitionData;
    Game::RunRecord& RunRecord;
    Game::ToastTrigger& ToastTrigger;
    Game::ApplicationPauseService& ApplicationPauseService;
    Game::SettingsService& SettingsService;
};

}  // namespace Veskar::Mirel::Game
