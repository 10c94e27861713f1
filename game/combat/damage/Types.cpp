/*
 * Enters the damage category, the damage receiver and the default interaction controller into the
 * registry that the caller passes in.
 */
#include "game/combat/damage/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/combat/damage/DamageReceiver.h"
#include "game/combat/damage/Interactions.h"

namespace Veskar::Mirel::Game {

void RegisterDamageTypes(TypeRegistry& types) {
    types.Add<DamageCategory>();
    types.Add<DamageReceiver>();
    types.Add<Interactions::InteractionDefaultController>();
}

}  // namespace Veskar::Mirel::Game
