/*
 * Offers one call that adds the debug pages to a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::DebugPages {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::DebugPages
