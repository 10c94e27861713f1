/*
 * Declares the function that enters action types in a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterActionsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
