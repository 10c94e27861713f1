#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Flow {

/// The inputs. The application and scene objects have their own, in `Mono`.
void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Flow
