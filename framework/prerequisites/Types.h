/*
 * Declares the registration of condition types, with the registry only forward-declared.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Prerequisites {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Prerequisites
