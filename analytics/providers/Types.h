/*
 * Declares the registration that `RegisterAllTypes` calls for this folder.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::Analytics {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Core::Analytics
