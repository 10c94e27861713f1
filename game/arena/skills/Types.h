#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterSkillsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
