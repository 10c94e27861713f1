#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterEffectsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
