/*
 * Declares the one call that registers these types.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Mirel::Game {

void RegisterSceneServicesTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Mirel::Game
