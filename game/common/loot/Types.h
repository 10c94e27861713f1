#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterLootTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
