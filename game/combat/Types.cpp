/*
 * Gathers the type registration of the combat modules into one call, which hands the same registry
 * to each module's own function in turn.
 */
#include "game/combat/Types.h"

#include "game/actors/Types.h"
#include "game/damage/Types.h"
#include "game/drops/Types.h"
#include "game/effects/Types.h"
#include "game/enemies/Types.h"
#include "game/feedback/Types.h"
#include "game/hero/Types.h"
#include "game/indicators/Types.h"
#include "game/stats/Types.h"
#include "game/toasts/Types.h"
#include "game/utils/Types.h"
#include "game/variables/Types.h"
#include "game/view/Types.h"
#include "game/weapons/Types.h"
#include "player/animation/Types.h"
#include "player/audio/Types.h"
#include "player/joystick/Types.h"

namespace Veskar::Mirel::Game {

// Nothing is discovered by itself: a module is registered through this call only if its function
// is listed here, so a new one needs both its include and its line.
void RegisterCombatTypes(Orvane::TypeRegistry& types) {
    RegisterActorsTypes(types);
    RegisterDamageTypes(types);
    RegisterDropsTypes(types);
    RegisterEffectsTypes(types);
    RegisterEnemiesTypes(types);
    RegisterFeedbackTypes(types);
    RegisterHeroTypes(types);
    RegisterIndicatorsTypes(types);
    RegisterStatsTypes(types);
    RegisterToastsTypes(types);
    RegisterUtilsTypes(types);
    RegisterVariablesTypes(types);
    RegisterViewTypes(types);
    RegisterWeaponsTypes(types);
    // The last three are qualified because they lie outside this namespace and share one function
    // name.
    Framework::Animation::RegisterTypes(types);
    Framework::Audio::RegisterTypes(types);
    Core::Template::Joystick::RegisterTypes(types);
}

}  // namespace Veskar::Mirel::Game
