/*
 * Declares the damage types' registration, for which a forward-declared registry suffices.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterDamageTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
