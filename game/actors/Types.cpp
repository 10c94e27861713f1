#include "game/actors/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/actors/TargetContainerData.h"
#include "game/actors/Unit.h"

namespace Veskar::Mirel::Game {

void RegisterActorsTypes(TypeRegistry& types) {
    types.Add<Target>();
    types.Add<TargetContainerData>();
    types.Add<Unit>();
    types.Add<UnitsContainerData>();
}

}  // namespace Veskar::Mirel::Game
