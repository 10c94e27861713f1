#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterWidgetsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
