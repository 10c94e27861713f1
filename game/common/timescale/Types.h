#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game::Services {

void RegisterTimeScaleTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game::Services
