/*
 * Declares the registration of the advert types, needing TypeRegistry only by name.
 */
#pragma once

namespace Orvane {
class TypeRegistry;
}

namespace Veskar::StandIns {

void RegisterAdvertTypes(Orvane::TypeRegistry& types);

}  // namespace Veskar::StandIns
