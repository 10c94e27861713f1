#include "game/arena/squad/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/arena/squad/TrooperView.h"
#include "game/arena/squad/formation/SquadFormationController.h"
#include "game/arena/squad/movement/CharacterControllerCollisionDetector.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

void RegisterSquadTypes(TypeRegistry& types) {
    types.Add<Squads::CharacterControllerCollisionDetector>();
    types.Add<Squads::FormationSlot>();
    types.Add<Squads::SquadFormationController>().Needs({"InputVariable"});
    types.Add<Squads::SquadFormationData>();
    types.Add<Squads::TrooperAnimatorEvents>();
    types.Add<Squads::TrooperView>().Needs({"Animator"});
}

}  // namespace Veskar::Mirel::Game
