#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::DebugPages {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::DebugPages
