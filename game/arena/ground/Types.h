/*
 * Declares the call that enters the ground types in a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterGroundTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
