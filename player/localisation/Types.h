/*
 * Offers registration of the localisation types without including their headers.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::Localisation {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Core::Localisation
