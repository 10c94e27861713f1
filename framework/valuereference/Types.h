#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Utils::SOVariables {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Utils::SOVariables
