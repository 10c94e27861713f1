/*
 * Adds the classes of the application object and the scene object to the type registry it is
 * given.
 */
#include "framework/flow/mono/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "framework/flow/mono/AppMono.h"
#include "framework/flow/mono/SceneMono.h"

namespace Veskar::Framework::Flow::Mono {

void RegisterTypes(TypeRegistry& types) {
    types.Add<AppMono>();
    types.Add<SceneMono>();
}

}  // namespace Veskar::Framework::Flow::Mono
