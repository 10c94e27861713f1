#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Items {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Items
