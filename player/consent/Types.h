/*
 * Declares the function that adds the consent types to a registry.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Framework::Consent {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Framework::Consent
