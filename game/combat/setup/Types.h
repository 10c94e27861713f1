#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

/// The types of every package that a fight is made of, for a world that needs no more than those.
void RegisterCombatTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
