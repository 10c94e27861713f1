#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::BuildManager {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::BuildManager
