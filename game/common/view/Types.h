#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterViewTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
