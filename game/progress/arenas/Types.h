#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterArenaProgressionTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
