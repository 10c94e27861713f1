/*
 * Declares the registration of the animation components without pulling in the registry's header.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Animation {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Animation
