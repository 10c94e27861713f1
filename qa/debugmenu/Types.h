#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::DebugMenuFramework {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::DebugMenuFramework
