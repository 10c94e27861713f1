/*
 * Declares the function that adds the tutorial types to the registry it is given.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterTutorialTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
