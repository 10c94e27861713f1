/*
 * Declares the function that enters the squad's types in a type registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterSquadTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
