#pragma once

// The geometry of colliders, in world space. Shapes that merely touch count as overlapping.

#include <cstdint>
#include <optional>

#include "engine/base/Bounds.h"
#include "engine/base/Quaternion.h"

namespace Orvane {

using ShapeId = std::uint32_t;
inline constexpr ShapeId NoShape = ~0u;

enum class ShapeKind : std::uint8_t { Sphere, Capsule, Box };

struct Shape {
    ShapeKind Kind = ShapeKind::Sphere;
    Vector3 Centre;
    Vector3 Reach;        // half the size of the box along the world's axes that holds it
    float Radius = 0;     // of a sphere or capsule
    Vector3 Arm;          // capsule: from the centre to the middle of one cap; box: half its size along its own axes
    Quaternion Rotation;  // of a box

    static Shape Sphere(Vector3 centre, float radius) {
        return {ShapeKind::Sphere, centre, Vector3::One() * radius, radius};
    }
    static Shape Capsule(Vector3 centre, Vector3 arm, float radius) {
        return {ShapeKind::Capsule, centre, Abs(arm) + Vector3::One() * radius, radius, arm};
    }
    [[gnu::always_inline]] static Shape Box(Vector3 centre, Vector3 halfSize, Quaternion rotation = {}) {
        const Vector3 reach = Abs(rotation * Vector3{halfSize.x, 0, 0}) + Abs(rotation * Vector3{0, halfSize.y, 0}) +
                              Abs(rotation * Vector3{0, 0, halfSize.z});
        return {ShapeKind::Box, centre, reach, 0, halfSize, rotation};
    }

    Bounds GetBounds() const { return {Centre, Reach}; }

    /// The radius of the circle that stands for it in a crowd.
    float Girth() const { return Kind == ShapeKind::Box ? (Arm.x + Arm.z) / 2 : Radius + Arm.XZ().Length() / 2; }
};

/// The shortest way out of another shape.
struct Penetration {
    Vector3 Normal;
    float Depth = 0;
};

/// How `shape` must move to be clear of `obstacle`; none when they are apart.
std::optional<Penetration> FindPenetration(const Shape& shape, const Shape& obstacle);

inline bool Overlap(const Shape& a, const Shape& b) {
    if (a.Kind == ShapeKind::Sphere && b.Kind == ShapeKind::Sphere) {
        return SquaredDistance(a.Centre, b.Centre) <= Square(a.Radius + b.Radius);
    }
    return FindPenetration(a, b).has_value();
}

/// The point itself when it is inside.
Vector3 ClosestPointOn(const Shape& shape, Vector3 point);

}  // namespace Orvane
