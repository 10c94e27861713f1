#include "app/smallworld/Types.h"

#include "app/smallworld/SmallWorld.h"
#include "engine/reflect/TypeRegistry.h"

namespace Veskar::SmallWorld {

void RegisterTypes(TypeRegistry& types) {
    types.Add<Application>();
    types.Add<Hero>();
    types.Add<Shot>();
    types.Add<Tide>();
}

}  // namespace Veskar::SmallWorld
