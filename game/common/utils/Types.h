#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterUtilsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
