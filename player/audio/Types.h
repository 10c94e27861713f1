#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Audio {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Audio
