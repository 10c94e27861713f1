#pragma once

namespace Orvane {

class TypeRegistry;

void RegisterPhysicsTypes(TypeRegistry& types);

}  // namespace Orvane
