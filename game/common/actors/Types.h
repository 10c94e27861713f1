#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterActorsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
