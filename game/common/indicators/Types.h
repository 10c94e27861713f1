#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterIndicatorsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
