#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::Template::Joystick {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Core::Template::Joystick
