#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::Analytics {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Core::Analytics
