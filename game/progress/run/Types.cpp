/*
 * Adds `GameTransitionData` to the registry that the caller passes in, which makes it known to
 * reflection.
 */
#include "game/progress/run/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/combat/hero/PlayerData.h"
#include "game/progress/run/GameTransitionData.h"

namespace Veskar::Mirel::Game {

void RegisterRunTypes(TypeRegistry& types) {
    types.Add<GameTransitionData>();
}

}  // namespace Veskar::Mirel::Game
