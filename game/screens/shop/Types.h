/*
 * Declares the registration of the shop screen's types, with `TypeRegistry` only forward-declared.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterShopScreenTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
