/*
 * Declares the registration of the review types, with the registry only forward-declared.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::RateUs {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Core::RateUs
