/*
 * Declares the function that enters the cutscene types in a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterCutscenesTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
