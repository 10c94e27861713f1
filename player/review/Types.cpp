/*
 * Makes the review settings asset known to the engine's type registry.
 */
#include "player/review/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "player/review/RateUsSettings.h"

namespace Veskar::Core::RateUs {

void RegisterTypes(TypeRegistry& types) {
    types.Add<RateUsSettings>();
}

}  // namespace Veskar::Core::RateUs
