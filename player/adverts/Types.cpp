/*
 * Adds the settings asset and the definition of the advert network to the registry that the caller
 * passes in.
 */
#include "player/adverts/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "player/adverts/MediationDefinition.h"
#include "player/adverts/MediationSettings.h"

namespace Veskar::Core::AdService {

void RegisterTypes(TypeRegistry& types) {
    types.Add<MediationSettings>();
    types.Add<Plugins::MediationDefinition>();
}

}  // namespace Veskar::Core::AdService
