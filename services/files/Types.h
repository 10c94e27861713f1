#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::FileManagement {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Core::FileManagement
