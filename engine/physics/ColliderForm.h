#pragma once

#include "engine/physics/core/Shape.h"
#include "engine/reflect/Members.h"
#include "engine/scene/Transform.h"

namespace Orvane {

enum class CapsuleAxis : std::uint8_t { X, Y, Z };
ORVANE_ENUM(CapsuleAxis, X, Y, Z)

/// A collider's shape in its object's own space.
struct ColliderForm {
    ShapeKind Kind = ShapeKind::Sphere;
    CapsuleAxis Axis = CapsuleAxis::Y;
    Vector3 Centre;
    Vector3 Size;  // a sphere has its diameter on every axis; a capsule too, but for its height on its own

    /// Where that is in the world. Inlined, so that the shape goes from the registers straight to where it is kept.
    [[gnu::always_inline]] Shape At(const Transform& transform) const {
        const Vector3 scale = transform.Scale(), half = Abs(Scaled(Size, scale)) / 2;
        const Quaternion rotation = transform.Rotation();
        const Vector3 centre = transform.Position() + rotation * Scaled(Centre, scale);
        if (Kind == ShapeKind::Sphere) return Shape::Sphere(centre, std::max({half.x, half.y, half.z}));
        if (Kind == ShapeKind::Box) return Shape::Box(centre, half, rotation);

        const int axis = static_cast<int>(Axis);
        const float radius = std::max(half[(axis + 1) % 3], half[(axis + 2) % 3]);
        Vector3 arm;
        arm[axis] = std::max(0.f, half[axis] - radius);
        return Shape::Capsule(centre, rotation * arm, radius);
    }
};

}  // namespace Orvane
