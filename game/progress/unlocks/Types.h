/*
 * Declares the function that adds the unlock types to the registry it is given.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterUnlocksTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
