/*
 * Declares the registration call for the overlay types; a forward declaration of the registry
 * suffices.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::QATools {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::QATools
