#include "framework/valuereference/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "framework/valuereference/BaseReference.h"

namespace Veskar::Framework::Utils::SOVariables {

void RegisterTypes(TypeRegistry& types) {
    types.Add<FloatReference>();
    types.Add<IntReference>();
}

}  // namespace Veskar::Framework::Utils::SOVariables
