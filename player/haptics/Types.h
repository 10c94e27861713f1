#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Haptics {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Haptics
