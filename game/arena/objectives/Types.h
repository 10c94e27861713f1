/*
 * Declares the one call that registers the types of objectives.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterObjectivesTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
