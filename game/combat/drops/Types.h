/*
 * Declares the call that adds the drop types to a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterDropsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
