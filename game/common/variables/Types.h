#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterVariablesTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
