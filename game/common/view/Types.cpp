#include "game/common/view/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Camera.h"
#include "game/common/view/Fov.h"
#include "game/common/view/ViewBoundsController.h"
#include "player/joystick/InputVariable.h"

namespace Veskar::Mirel::Game {

void RegisterViewTypes(TypeRegistry& types) {
    types.Add<DynamicFovData>().Needs({"DefaultResolution", "DefaultFov"});
    types.Add<FixedFovData>().Needs({"Fov"});
    types.Add<ViewBoundsController>();
}

}  // namespace Veskar::Mirel::Game
