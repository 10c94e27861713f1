#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterSquadScreenTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
