#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterEnemiesTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
