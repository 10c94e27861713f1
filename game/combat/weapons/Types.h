#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterWeaponsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
