#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar {

/// Every type above the engine that authored data or JSON can name; a `World` adds the engine's own. It serves the
/// game and the tests of the whole: `TestWorld world({.Registrations = {RegisterAllTypes}});`
void RegisterAllTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar
