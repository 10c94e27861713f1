/*
 * Declares the registration function, needing only a forward declaration of the registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::FileManagement {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Core::FileManagement
