#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterStatsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
