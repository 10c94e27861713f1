/*
 * Declares the function that adds the popups' components to a type registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterPopupsTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
