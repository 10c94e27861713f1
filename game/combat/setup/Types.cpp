#include "game/combat/setup/Types.h"

#include "game/combat/damage/Types.h"
#include "game/combat/drops/Types.h"
#include "game/combat/enemies/Types.h"
#include "game/combat/feedback/Types.h"
#include "game/combat/hero/Types.h"
#include "game/combat/weapons/Types.h"
#include "game/common/actors/Types.h"
#include "game/common/effects/Types.h"
#include "game/common/indicators/Types.h"
#include "game/common/loot/Types.h"
#include "game/common/stats/Types.h"
#include "game/common/toasts/Types.h"
#include "game/common/utils/Types.h"
#include "game/common/variables/Types.h"
#include "game/common/view/Types.h"
#include "player/animation/Types.h"
#include "player/audio/Types.h"
#include "player/joystick/Types.h"

namespace Veskar::Mirel::Game {

void RegisterCombatTypes(Orvane::TypeRegistry& types) {
    RegisterActorsTypes(types);
    RegisterDamageTypes(types);
    RegisterDropsTypes(types);
    RegisterEffectsTypes(types);
    RegisterEnemiesTypes(types);
    RegisterFeedbackTypes(types);
    RegisterHeroTypes(types);
    RegisterIndicatorsTypes(types);
    RegisterLootTypes(types);
    RegisterStatsTypes(types);
    RegisterToastsTypes(types);
    RegisterUtilsTypes(types);
    RegisterVariablesTypes(types);
    RegisterViewTypes(types);
    RegisterWeaponsTypes(types);
    Framework::Animation::RegisterTypes(types);
    Framework::Audio::RegisterTypes(types);
    Core::Template::Joystick::RegisterTypes(types);
}

}  // namespace Veskar::Mirel::Game
