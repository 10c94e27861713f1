/*
 * Enters five types of the scene services in the type registry it is given, and keeps no state.
 */
#include "game/arena/sceneservices/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Material.h"
#include "game/arena/sceneservices/JoystickActivator.h"
#include "game/arena/sceneservices/LightingData.h"
#include "game/arena/sceneservices/MaterialMapper.h"
#include "game/arena/sceneservices/SettingsData.h"

namespace Veskar::Mirel::Game {

void RegisterSceneServicesTypes(TypeRegistry& types) {
    // The need is a string, which the compiler cannot check against the type it names.
    types.Add<JoystickActivator>().Needs({"InputUIController"});
    types.Add<LightingData>();
    types.Add<Veskar::Systems::MaterialMapping::MaterialGroup>();
    types.Add<Veskar::Systems::MaterialMapping::MaterialMapper>();
    types.Add<SettingsData>();
}

}  // namespace Veskar::Mirel::Game
