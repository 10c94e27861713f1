/*
 * Declares the call that adds the trooper types to a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterTroopersTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
