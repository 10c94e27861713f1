#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {

class TypeRegistry;

void RegisterRenderTypes(TypeRegistry& types);

}  // namespace Orvane
