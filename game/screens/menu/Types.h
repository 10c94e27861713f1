#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterMenuTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
