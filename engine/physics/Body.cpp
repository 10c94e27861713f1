#include "engine/physics/Body.h"

#include "engine/physics/PhysicsSystem.h"

namespace Orvane {

void Body::AddImpulse(Vector3 impulse) {
    if (!_isKinematic) _velocity += impulse / std::max(Motion::LeastMass, _mass);
}

void Body::SetKinematic(bool isKinematic) {
    if (std::exchange(_isKinematic, isKinematic) == isKinematic || !IsInPlay()) return;
    ThePhysics().SetSimulated(*this, !isKinematic);
    TellColliders();
}

void Body::OnPlayChanged(bool isInPlay) {
    ThePhysics().SetSimulated(*this, isInPlay && !_isKinematic);

    if (GetObject().IsActive()) TellColliders();
}

void Body::TellColliders() {
    ThePhysics().Colliders().NoteChangeBelow(GetObject());
}

}  // namespace Orvane
