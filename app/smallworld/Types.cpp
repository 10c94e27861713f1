/*
 * Registers the toy's components and names the members that `Hero` and `Tide` need. The tide's
 * count and speed are not among them, as they have defaults.
 */
#include "app/smallworld/Types.h"

#include "app/smallworld/SmallWorld.h"
#include "engine/reflect/TypeRegistry.h"

namespace Veskar::SmallWorld {

void RegisterTypes(TypeRegistry& types) {
    types.Add<Application>();
    types.Add<Hero>().Needs({"Shot", "Tide", "Figure"});
    types.Add<Shot>();
    types.Add<Tide>().Needs({"Crab", "Hero", "Score"});
}

}  // namespace Veskar::SmallWorld
