#include "services/items/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "services/items/WeightedItemsSO.h"

namespace Veskar::Framework::Items {

void RegisterTypes(TypeRegistry& types) {
    types.Add<WeightedItemsSO>();
}

}  // namespace Veskar::Framework::Items
