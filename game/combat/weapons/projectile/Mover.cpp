#include "game/combat/weapons/projectile/Mover.h"

#include "engine/base/Casts.h"
#include "engine/physics/Body.h"
#include "game/combat/weapons/data/FlightData.h"

namespace Veskar::Mirel::Game::Projectiles {

std::optional<Mover> Mover::Create(const Weapons::Data::IMoveData* data, SceneObject& object) {
    if (const auto* wanted = As<Weapons::Data::RigidbodyData>(data)) {
        Body& body = object.GetOrAddComponent<Body>();
        body.SetMass(wanted->Mass);
        body.SetDrag(wanted->Drag);
        body.SetKinematic(wanted->IsKinematic);
        body.SetUsesGravity(wanted->UseGravity);
    } else if (As<Weapons::Data::TransformData>(data)) {
        if (auto* body = object.GetComponent<Body>()) body->SetKinematic(true);
    } else {
        return {};
    }
    return Mover(object.GetTransform());
}

}  // namespace Veskar::Mirel::Game::Projectiles
