/*
 * Declares the call that registers the gear types with a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterGearTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
