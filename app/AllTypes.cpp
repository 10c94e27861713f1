#include "app/AllTypes.h"

#include "framework/flow/mono/Types.h"
#include "framework/flow/views/Types.h"
#include "framework/valuereference/Types.h"

namespace Veskar {

void RegisterAllTypes(TypeRegistry& types) {
    Framework::Flow::Mono::RegisterTypes(types);
    Framework::Flow::RegisterTypes(types);
    Framework::Utils::SOVariables::RegisterTypes(types);
}

}  // namespace Veskar
