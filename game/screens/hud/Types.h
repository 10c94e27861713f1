#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterHudTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
