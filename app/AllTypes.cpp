/*
 * Gathers the type registration of the whole program into one call. Each folder that has such
 * types offers a `Types.h` with one function, and `RegisterAllTypes` passes the same registry to
 * them one after another. The blocks follow the folders of the includes, not the namespaces. A new
 * folder needs both its include and its call: with the include alone the code still compiles, but
 * the types stay unknown to the registry.
 */
#include "app/AllTypes.h"

#include "analytics/providers/Types.h"
#include "app/smallworld/Types.h"
#include "framework/flow/mono/Types.h"
#include "framework/flow/views/Types.h"
#include "framework/prerequisites/Types.h"
#include "framework/valuereference/Types.h"
#include "game/arena/actions/Types.h"
#include "game/arena/cutscenes/Types.h"
#include "game/arena/ground/Types.h"
#include "game/arena/objectives/Types.h"
#include "game/arena/sceneservices/Types.h"
#include "game/arena/skills/Types.h"
#include "game/arena/squad/Types.h"
#include "game/arena/timeline/Types.h"
#include "game/arena/troopers/Types.h"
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
#include "game/common/timescale/Types.h"
#include "game/common/toasts/Types.h"
#include "game/common/utils/Types.h"
#include "game/common/variables/Types.h"
#include "game/common/view/Types.h"
#include "game/economy/energy/Types.h"
#include "game/economy/gear/Types.h"
#include "game/economy/payment/Types.h"
#include "game/economy/playon/Types.h"
#include "game/economy/shop/Types.h"
#include "game/progress/arenas/Types.h"
#include "game/progress/rating/Types.h"
#include "game/progress/run/Types.h"
#include "game/progress/telemetry/Types.h"
#include "game/progress/tutorial/Types.h"
#include "game/progress/unlocks/Types.h"
#include "game/screens/choices/Types.h"
#include "game/screens/gear/Types.h"
#include "game/screens/hud/Types.h"
#include "game/screens/menu/Types.h"
#include "game/screens/popups/Types.h"
#include "game/screens/run/Types.h"
#include "game/screens/shop/Types.h"
#include "game/screens/squad/Types.h"
#include "game/screens/widgets/Types.h"
#include "game/shell/Types.h"
#include "player/adverts/Types.h"
#include "player/animation/Types.h"
#include "player/audio/Types.h"
#include "player/consent/Types.h"
#include "player/haptics/Types.h"
#include "player/joystick/Types.h"
#include "player/localisation/Types.h"
#include "player/review/Types.h"
#include "player/ui/Types.h"
#include "qa/autoplay/Types.h"
#include "qa/autoplayer/Types.h"
#include "qa/debugmenu/Types.h"
#include "qa/endpoints/Types.h"
#include "qa/overlays/Types.h"
#include "qa/pages/Types.h"
#include "qa/range/Types.h"
#include "services/buildmanager/Types.h"
#include "services/files/Types.h"
#include "services/items/Types.h"
#include "standins/adverts/Types.h"

namespace Veskar {

// Floor by floor and wing by wing, from the ground up.
void RegisterAllTypes(Orvane::TypeRegistry& types) {
    // The framework folders come first: flow and its scene part, prerequisites, and value
    // references, whose function lives in `SOVariables`.
    Framework::Flow::RegisterTypes(types);
    Framework::Flow::Mono::RegisterTypes(types);
    Framework::Prerequisites::RegisterTypes(types);
    Framework::Utils::SOVariables::RegisterTypes(types);

    // The services block. `Framework::Items` stands here despite its namespace, because its header
    // lies under `services/items`.
    BuildManager::RegisterTypes(types);
    Core::FileManagement::RegisterTypes(types);
    Framework::Items::RegisterTypes(types);

    // The player block mixes the `Framework` and `Core` namespaces for the same reason: all nine
    // headers lie under `player/`.
    Framework::Audio::RegisterTypes(types);
    Framework::Animation::RegisterTypes(types);
    Core::Template::Joystick::RegisterTypes(types);
    Core::Localisation::RegisterTypes(types);
    Framework::UI::RegisterTypes(types);
    Framework::Haptics::RegisterTypes(types);
    Framework::Consent::RegisterTypes(types);
    Core::AdService::RegisterTypes(types);
    Core::RateUs::RegisterTypes(types);

    // Brings in the settings assets of the analytics providers. The game's own telemetry types are
    // separate and follow with the progress block.
    Core::Analytics::RegisterTypes(types);

    // From here on many folders share the namespace `Mirel::Game`. Their functions take the same
    // parameter, so each needs a name of its own; a plain `RegisterTypes` in two of them would be
    // one function defined twice.
    Mirel::Game::RegisterStatsTypes(types);
    Mirel::Game::RegisterVariablesTypes(types);
    Mirel::Game::RegisterLootTypes(types);
    Mirel::Game::RegisterActorsTypes(types);
    Mirel::Game::Services::RegisterTimeScaleTypes(types);
    Mirel::Game::RegisterUtilsTypes(types);
    Mirel::Game::RegisterEffectsTypes(types);
    Mirel::Game::RegisterViewTypes(types);
    Mirel::Game::RegisterToastsTypes(types);
    Mirel::Game::RegisterIndicatorsTypes(types);

    // The combat folders, one call for each of the six.
    Mirel::Game::RegisterDamageTypes(types);
    Mirel::Game::RegisterFeedbackTypes(types);
    Mirel::Game::RegisterDropsTypes(types);
    Mirel::Game::RegisterWeaponsTypes(types);
    Mirel::Game::RegisterHeroTypes(types);
    Mirel::Game::RegisterEnemiesTypes(types);

    // The arena folders. `RegisterSquadTypes` belongs here, while the squad's screens have a
    // function of their own further down.
    Mirel::Game::RegisterGroundTypes(types);
    Mirel::Game::RegisterSceneServicesTypes(types);
    Mirel::Game::RegisterCutscenesTypes(types);
    Mirel::Game::RegisterTroopersTypes(types);
    Mirel::Game::RegisterActionsTypes(types);
    Mirel::Game::RegisterObjectivesTypes(types);
    Mirel::Game::RegisterArenaTypes(types);
    Mirel::Game::RegisterSquadTypes(types);
    Mirel::Game::RegisterSkillsTypes(types);

    // The economy folders. Gear and shop turn up again among the screens, so the functions there
    // carry "Screen" or "Screens" in their names.
    Mirel::Game::RegisterPaymentTypes(types);
    Mirel::Game::RegisterEnergyTypes(types);
    Mirel::Game::RegisterPlayOnTypes(types);
    Mirel::Game::RegisterGearTypes(types);
    Mirel::Game::RegisterShopTypes(types);

    // The progress folders. Telemetry has its own namespace outside `Mirel::Game`, and
    // `RegisterArenaProgressionTypes` is named apart from `RegisterArenaTypes` above.
    Mirel::Game::RegisterRunTypes(types);
    Game::Services::Analytics::RegisterTelemetryTypes(types);
    Mirel::Game::RegisterArenaProgressionTypes(types);
    Mirel::Game::RegisterUnlocksTypes(types);
    Mirel::Game::RegisterTutorialTypes(types);
    Mirel::Game::RegisterRatingTypes(types);

    // The screens, with one call for each of the nine folders.
    Mirel::Game::RegisterWidgetsTypes(types);
    Mirel::Game::RegisterPopupsTypes(types);
    Mirel::Game::RegisterMenuTypes(types);
    Mirel::Game::RegisterShopScreenTypes(types);
    Mirel::Game::RegisterChoicesTypes(types);
    Mirel::Game::RegisterSquadScreenTypes(types);
    Mirel::Game::RegisterHudTypes(types);
    Mirel::Game::RegisterRunScreensTypes(types);
    Mirel::Game::RegisterGearScreensTypes(types);

    Mirel::Game::RegisterShellTypes(types);

    // The tools for testing are registered without any condition, so the game and the tests of the
    // whole know the same set of types. Most have their own namespace and can use the plain
    // function name.
    Mirel::Game::RegisterRangeTypes(types);
    AutoplayFramework::RegisterTypes(types);
    Mirel::Game::Autobot::RegisterTypes(types);
    DebugMenuFramework::RegisterTypes(types);
    QATools::RegisterTypes(types);
    GameManager::Debug::RegisterTypes(types);
    DebugPages::RegisterTypes(types);

    StandIns::RegisterAdvertTypes(types);

    // Comes from the `app` folder itself, the topmost layer, and so closes the list.
    SmallWorld::RegisterTypes(types);
}

}  // namespace Veskar
