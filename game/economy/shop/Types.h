#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterShopTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
