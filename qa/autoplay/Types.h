/*
 * Declares the function through which the package registers its types and tasks.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::AutoplayFramework {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::AutoplayFramework
