#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterShellTypes(TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
