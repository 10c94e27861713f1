#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterPaymentTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
