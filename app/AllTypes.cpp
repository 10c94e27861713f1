#include "app/AllTypes.h"

#include "framework/valuereference/Types.h"

namespace Veskar {

void RegisterAllTypes(TypeRegistry& types) {
    Framework::Utils::SOVariables::RegisterTypes(types);
}

}  // namespace Veskar
