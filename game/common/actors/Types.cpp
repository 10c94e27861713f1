#include "game/common/actors/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/common/actors/ContainerEntity.h"
#include "game/common/actors/TargetContainerData.h"
#include "game/common/actors/Unit.h"

namespace Veskar::Mirel::Game {

void RegisterActorsTypes(TypeRegistry& types) {
    types.Add<Target>();
    types.Add<TargetContainerData>();
    types.Add<Unit>();
    types.Add<UnitsContainerData>();
    types.Add<ContainerEntity>();
}

}  // namespace Veskar::Mirel::Game
