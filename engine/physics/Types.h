#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {

class TypeRegistry;

void RegisterPhysicsTypes(TypeRegistry& types);

}  // namespace Orvane
