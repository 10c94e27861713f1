#include "app/AllTypes.h"

#include "app/smallworld/Types.h"
#include "framework/flow/mono/Types.h"
#include "framework/flow/views/Types.h"
#include "framework/prerequisites/Types.h"
#include "framework/valuereference/Types.h"
#include "game/actions/Types.h"
#include "game/actors/Types.h"
#include "game/arena/Types.h"
#include "game/cutscenes/Types.h"
#include "game/damage/Types.h"
#include "game/drops/Types.h"
#include "game/effects/Types.h"
#include "game/enemies/Types.h"
#include "game/feedback/Types.h"
#include "game/ground/Types.h"
#include "game/hero/Types.h"
#include "game/hud/Types.h"
#include "game/indicators/Types.h"
#include "game/objectives/Types.h"
#include "game/range/Types.h"
#include "game/sceneservices/Types.h"
#include "game/shell/Types.h"
#include "game/stats/Types.h"
#include "game/timescale/Types.h"
#include "game/toasts/Types.h"
#include "game/utils/Types.h"
#include "game/variables/Types.h"
#include "game/view/Types.h"
#include "game/weapons/Types.h"
#include "player/animation/Types.h"
#include "player/audio/Types.h"
#include "player/joystick/Types.h"
#include "qa/autoplay/Types.h"
#include "qa/autoplayer/Types.h"
#include "qa/debugmenu/Types.h"
#include "qa/pages/Types.h"
#include "services/buildmanager/Types.h"
#include "services/files/Types.h"
#include "services/items/Types.h"

namespace Veskar {

// Floor by floor: framework, services, player, game, qa, app.
void RegisterAllTypes(TypeRegistry& types) {
    Framework::Flow::RegisterTypes(types);
    Framework::Flow::Mono::RegisterTypes(types);
    Framework::Prerequisites::RegisterTypes(types);
    Framework::Utils::SOVariables::RegisterTypes(types);

    BuildManager::RegisterTypes(types);
    Core::FileManagement::RegisterTypes(types);
    Framework::Items::RegisterTypes(types);

    Framework::Animation::RegisterTypes(types);
    Framework::Audio::RegisterTypes(types);
    Core::Template::Joystick::RegisterTypes(types);

    Mirel::Game::RegisterStatsTypes(types);
    Mirel::Game::RegisterVariablesTypes(types);
    Mirel::Game::RegisterActorsTypes(types);
    Mirel::Game::RegisterDamageTypes(types);
    Mirel::Game::Services::RegisterTimeScaleTypes(types);
    Mirel::Game::RegisterUtilsTypes(types);
    Mirel::Game::RegisterEffectsTypes(types);
    Mirel::Game::RegisterViewTypes(types);
    Mirel::Game::RegisterFeedbackTypes(types);
    Mirel::Game::RegisterToastsTypes(types);
    Mirel::Game::RegisterIndicatorsTypes(types);
    Mirel::Game::RegisterDropsTypes(types);
    Mirel::Game::RegisterWeaponsTypes(types);
    Mirel::Game::RegisterHeroTypes(types);
    Mirel::Game::RegisterEnemiesTypes(types);
    Mirel::Game::RegisterGroundTypes(types);
    Mirel::Game::RegisterSceneServicesTypes(types);
    Mirel::Game::RegisterCutscenesTypes(types);
    Mirel::Game::RegisterActionsTypes(types);
    Mirel::Game::RegisterObjectivesTypes(types);
    Mirel::Game::RegisterRangeTypes(types);
    Mirel::Game::RegisterArenaTypes(types);
    Mirel::Game::RegisterHudTypes(types);
    Mirel::Game::RegisterShellTypes(types);

    AutoplayFramework::RegisterTypes(types);
    Mirel::Game::Autobot::RegisterTypes(types);
    DebugMenuFramework::RegisterTypes(types);
    DebugPages::RegisterTypes(types);

    SmallWorld::RegisterTypes(types);
}

}  // namespace Veskar
