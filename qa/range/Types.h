/*
 * Declares the one function that registers the range's types.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterRangeTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
