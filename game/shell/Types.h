#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterShellTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
