#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::QATools {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::QATools
