#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterRatingTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
