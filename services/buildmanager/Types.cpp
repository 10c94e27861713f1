/*
 * Adds to the given registry the two asset classes that `Build::Data` and `GmBaseUrl::GetDomain`
 * require.
 */
#include "services/buildmanager/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "services/buildmanager/BuildData.h"
#include "services/buildmanager/GmBaseUrl.h"

namespace Veskar::BuildManager {

void RegisterTypes(TypeRegistry& types) {
    types.Add<BuildData>();
    types.Add<GameManager::GmServerGroupSettings>();
}

}  // namespace Veskar::BuildManager
