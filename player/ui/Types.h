/*
 * Declares the registration of the UI components, with the registry only forward-declared.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::UI {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::UI
