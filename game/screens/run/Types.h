/*
 * Declares one function and names the registry only by reference, so a forward declaration is
 * enough.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterRunScreensTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
