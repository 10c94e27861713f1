#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Prerequisites {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Framework::Prerequisites
