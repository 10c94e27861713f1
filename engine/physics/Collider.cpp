#include "engine/physics/Collider.h"

#include "engine/physics/PhysicsSystem.h"

namespace Orvane {

Bounds Collider::WorldBounds() const {
    return Form().At(GetTransform()).GetBounds();
}

Vector3 Collider::ClosestPoint(Vector3 point) const {
    return ClosestPointOn(Form().At(GetTransform()), point);
}

void Collider::OnPlayChanged(bool isInPlay) {
    if (isInPlay) return NoteChange();
    ThePhysics().Colliders().Retire(*this);
}

void Collider::NoteChange() {
    if (IsInPlay()) ThePhysics().Colliders().NoteChange(*this);
}

ColliderForm BoxCollider::Form() const {
    return {.Kind = ShapeKind::Box, .Centre = Centre(), .Size = _size};
}

ColliderForm SphereCollider::Form() const {
    return {.Kind = ShapeKind::Sphere, .Centre = Centre(), .Size = Vector3::One() * (2 * _radius)};
}

ColliderForm CapsuleCollider::Form() const {
    Vector3 size = Vector3::One() * (2 * _radius);
    size[static_cast<int>(_axis)] = _height;
    return {.Kind = ShapeKind::Capsule, .Axis = _axis, .Centre = Centre(), .Size = size};
}

}  // namespace Orvane
