/*
 * Declares the registration of the build's asset classes; the forward declaration suffices for a
 * reference.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::BuildManager {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::BuildManager
