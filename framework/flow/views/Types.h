#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Flow {

/// The inputs. The application and scene objects have their own, in `Mono`.
void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Framework::Flow
