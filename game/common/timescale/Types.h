#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game::Services {

void RegisterTimeScaleTypes(TypeRegistry& types);

}  // namespace Veskar::Mirel::Game::Services
