#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterFeedbackTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
