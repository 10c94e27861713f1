#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterHeroTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
