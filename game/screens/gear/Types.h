#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterGearScreensTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
