#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterArenaTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
