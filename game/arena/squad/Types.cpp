/*
 * Enters the squad's component and data types in the type registry, some with methods that can be
 * called by name and some with the names of what they need.
 */
#include "game/arena/squad/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "game/arena/squad/PrefabTrigger.h"
#include "game/arena/squad/TrooperView.h"
#include "game/arena/squad/downing/ReviveDisplays.h"
#include "game/arena/squad/formation/SquadFormationController.h"
#include "game/arena/squad/movement/CharacterControllerCollisionDetector.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

// The quoted names are plain text to the compiler. Renaming a method breaks the build here, but
// renaming a field does not, so the strings have to be kept in step by hand.
void RegisterSquadTypes(TypeRegistry& types) {
    types.Add<Squads::CharacterControllerCollisionDetector>();
    types.Add<Squads::Components::PrefabTrigger>()
        .Operation("Spawn", &Squads::Components::PrefabTrigger::Spawn)
        .Operation("SpawnWithOffset", &Squads::Components::PrefabTrigger::SpawnWithOffset);
    types.Add<Squads::Components::ReviveArea>().Needs({"RadialInidicator"});
    types.Add<Squads::DownedIndicator>().Needs({"TimerText"});
    types.Add<Squads::FormationSlot>();
    types.Add<Squads::SquadFormationController>().Needs({"InputVariable"});
    types.Add<Squads::SquadFormationData>();
    types.Add<Squads::TrooperAnimatorEvents>().Operation("Landed", &Squads::TrooperAnimatorEvents::Landed);
    // OnWake uses Animator without a check, so a view cannot do without one.
    types.Add<Squads::TrooperView>().Needs({"Animator"});
}

}  // namespace Veskar::Mirel::Game
