#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Utils::SOVariables {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Framework::Utils::SOVariables
