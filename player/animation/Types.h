#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Animation {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Framework::Animation
