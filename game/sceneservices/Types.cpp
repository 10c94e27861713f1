/*
 * Adds the joystick activator, the lighting data and the two material mapping types to the
 * caller's type registry.
 */
#include "game/sceneservices/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Material.h"
#include "game/sceneservices/JoystickActivator.h"
#include "game/sceneservices/LightingData.h"
#include "game/sceneservices/MaterialMapper.h"

namespace Veskar::Mirel::Game {

void RegisterSceneServicesTypes(TypeRegistry& types) {
    types.Add<JoystickActivator>();
    types.Add<LightingData>();
    // The mapping types live outside the game's namespace, hence the full names.
    types.Add<Veskar::Systems::MaterialMapping::MaterialGroup>();
    types.Add<Veskar::Systems::MaterialMapping::MaterialMapper>();
}

}  // namespace Veskar::Mirel::Game
