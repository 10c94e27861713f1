/*
 * Adds the component that carries the file systems to the caller's type registry.
 */
#include "services/files/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "services/files/RequiresFileSystems.h"

namespace Veskar::Core::FileManagement {

void RegisterTypes(TypeRegistry& types) {
    types.Add<RequiresFileSystems>();
}

}  // namespace Veskar::Core::FileManagement
