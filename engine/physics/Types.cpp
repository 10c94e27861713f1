#include "engine/physics/Types.h"

#include "engine/physics/Body.h"
#include "engine/physics/CapsuleMover.h"
#include "engine/physics/PhysicsSettings.h"
#include "engine/physics/SmoothedMotion.h"
#include "engine/reflect/TypeRegistry.h"

namespace Orvane {

void RegisterPhysicsTypes(TypeRegistry& types) {
    types.Add<Body>();
    types.Add<BoxCollider>();
    types.Add<CapsuleCollider>();
    types.Add<CapsuleMover>();
    types.Add<PhysicsSettings>();
    types.Add<SmoothedMotion>();
    types.Add<SphereCollider>();
}

}  // namespace Orvane
