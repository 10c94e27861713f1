#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterEnergyTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
