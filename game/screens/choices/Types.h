/*
 * Declares the call that registers the choice screens' component types.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterChoicesTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
