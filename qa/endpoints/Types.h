#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::GameManager::Debug {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::GameManager::Debug
