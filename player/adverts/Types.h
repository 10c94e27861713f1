/*
 * Declares the registration of the advert types; the forward declaration spares includers the
 * registry's header.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::Core::AdService {

void RegisterTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::Core::AdService
