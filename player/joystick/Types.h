#pragma once

#include "engine/base/Orvane.h"

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::Template::Joystick {

void RegisterTypes(TypeRegistry& types);

}  // namespace Veskar::Core::Template::Joystick
