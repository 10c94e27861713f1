/*
 * Declares the function that adds the run's types to a caller's type registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterRunTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
