#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterToastsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
