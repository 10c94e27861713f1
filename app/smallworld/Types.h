/*
 * Declares the registration of the toy's components, with `TypeRegistry` only forward-declared to
 * spare includers the engine's header.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::SmallWorld {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::SmallWorld
