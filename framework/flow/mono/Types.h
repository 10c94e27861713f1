#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Flow::Mono {

void RegisterTypes(TypeRegistry& types);

}
