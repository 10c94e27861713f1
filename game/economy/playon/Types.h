#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterPlayOnTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
