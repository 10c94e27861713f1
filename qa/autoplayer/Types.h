#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game::Autobot {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Mirel::Game::Autobot
