#include "game/damage/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/damage/DamageReceiver.h"
#include "game/damage/Interactions.h"

namespace Veskar::Mirel::Game {

void RegisterDamageTypes(TypeRegistry& types) {
    types.Add<DamageCategory>();
    types.Add<DamageReceiver>();
    types.Add<Interactions::InteractionDefaultController>();
}

}  // namespace Veskar::Mirel::Game
