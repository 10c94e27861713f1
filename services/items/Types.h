#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Items {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Framework::Items
