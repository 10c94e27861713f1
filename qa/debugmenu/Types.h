#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::DebugMenuFramework {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::DebugMenuFramework
