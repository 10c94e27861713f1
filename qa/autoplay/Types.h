#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::AutoplayFramework {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::AutoplayFramework
