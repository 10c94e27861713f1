#include "engine/physics/core/Shape.h"

#include <algorithm>
#include <array>

namespace Orvane {
namespace {

// Spheres and capsules are both "round": all points within their radius of a spine, which runs from Centre - Arm to
// Centre + Arm. A place on the spine is a number in -1..1.

constexpr float k_tiny = 1e-10f;
constexpr int k_spineHalvings = 14;

float PlaceOnSpine(Vector3 centre, Vector3 arm, Vector3 point) {
    const float squaredArm = arm.SquaredLength();
    return squaredArm < k_tiny ? 0 : std::clamp(Dot(point - centre, arm) / squaredArm, -1.f, 1.f);
}

Vector3 ClosestOnSpine(const Shape& round, Vector3 point) {
    return round.Centre + round.Arm * PlaceOnSpine(round.Centre, round.Arm, point);
}

Vector3 ClampToBox(Vector3 point, Vector3 halfSize) {
    return Min(Max(point, -halfSize), halfSize);
}

std::array<Vector3, 3> AxesOf(Quaternion rotation) {
    return {rotation * Vector3::Right(), rotation * Vector3::Up(), rotation * Vector3::Forward()};
}

std::optional<Penetration> RoundInRound(const Shape& shape, const Shape& obstacle) {
    // Start where the two endless lines come closest, then settle on each spine in turn.
    const Vector3 offset = shape.Centre - obstacle.Centre;
    const float alignment = Dot(shape.Arm, obstacle.Arm);
    const float skew = shape.Arm.SquaredLength() * obstacle.Arm.SquaredLength() - Square(alignment);
    const float lead = alignment * Dot(obstacle.Arm, offset) - obstacle.Arm.SquaredLength() * Dot(shape.Arm, offset);
    const float start = skew > k_tiny ? std::clamp(lead / skew, -1.f, 1.f) : 0;
    const Vector3 onObstacle = ClosestOnSpine(obstacle, shape.Centre + shape.Arm * start);
    const Vector3 gap = ClosestOnSpine(shape, onObstacle) - onObstacle;

    const float distance = gap.Length();
    const float depth = shape.Radius + obstacle.Radius - distance;
    if (!(depth >= 0)) return std::nullopt;
    return Penetration{distance > NegligibleLength ? gap / distance : Vector3::Right(), depth};
}

/// From a box around the origin to the nearest point of a spine; zero when the spine runs through it.
Vector3 GapToSpine(Vector3 halfSize, Vector3 centre, Vector3 arm) {
    // The distance is convex along the spine, so its slope says on which side the nearest point lies.
    float low = -1, high = 1;
    float place = PlaceOnSpine(centre, arm, {});
    Vector3 gap;
    for (int halving = 0; halving < k_spineHalvings; ++halving) {
        const Vector3 point = centre + arm * place;
        gap = point - ClampToBox(point, halfSize);
        const float slope = Dot(gap, arm);
        if (std::abs(slope) < k_tiny) break;
        (slope > 0 ? high : low) = place;
        place = (low + high) / 2;
    }
    return gap;
}

std::optional<Penetration> RoundInBox(const Shape& round, const Shape& box) {
    const Quaternion intoBox = box.Rotation.Inverse();
    const Vector3 centre = intoBox * (round.Centre - box.Centre);
    const Vector3 arm = round.Kind == ShapeKind::Capsule ? intoBox * round.Arm : Vector3{};
    const Vector3 gap = GapToSpine(box.Arm, centre, arm);
    const float distance = gap.Length();
    if (!(distance <= round.Radius)) return std::nullopt;
    if (distance > NegligibleLength) return Penetration{box.Rotation * (gap / distance), round.Radius - distance};

    // The spine itself is inside: out through the nearest face.
    const Vector3 depths = box.Arm + Abs(arm) - Abs(centre);
    const int side = depths.x <= depths.z ? 0 : 2;
    const int axis = depths[side] <= depths.y ? side : 1;
    Vector3 normal;
    normal[axis] = centre[axis] < 0 ? -1 : 1;
    return Penetration{box.Rotation * normal, depths[axis] + round.Radius};
}

/// Two boxes are apart when their shadows are on one of fifteen axes: those of their faces, and those across two edges.
std::optional<Penetration> BoxInBox(const Shape& shape, const Shape& obstacle) {
    const std::array own = AxesOf(shape.Rotation), other = AxesOf(obstacle.Rotation);
    Penetration shallowest{{}, Infinity};
    const auto overlapsAlong = [&](Vector3 axis) {
        const float offset = Dot(shape.Centre - obstacle.Centre, axis);
        float depth = -std::abs(offset);
        for (int i = 0; i < 3; ++i) {
            depth += std::abs(Dot(own[i], axis)) * shape.Arm[i] + std::abs(Dot(other[i], axis)) * obstacle.Arm[i];
        }
        if (depth < shallowest.Depth) shallowest = {offset < 0 ? -axis : axis, depth};
        return depth >= 0;
    };

    if (!std::all_of(other.begin(), other.end(), overlapsAlong)) return std::nullopt;
    if (!std::all_of(own.begin(), own.end(), overlapsAlong)) return std::nullopt;
    for (const Vector3 edge : own) {
        for (const Vector3 otherEdge : other) {
            const Vector3 across = Cross(edge, otherEdge);
            if (across.SquaredLength() > 1e-4f && !overlapsAlong(across.Normalised())) return std::nullopt;
        }
    }
    return shallowest;
}

}  // namespace

std::optional<Penetration> FindPenetration(const Shape& shape, const Shape& obstacle) {
    const bool againstBox = obstacle.Kind == ShapeKind::Box;
    if (shape.Kind != ShapeKind::Box) return againstBox ? RoundInBox(shape, obstacle) : RoundInRound(shape, obstacle);
    if (againstBox) return BoxInBox(shape, obstacle);

    std::optional<Penetration> reversed = RoundInBox(obstacle, shape);
    if (reversed) reversed->Normal = -reversed->Normal;
    return reversed;
}

Vector3 ClosestPointOn(const Shape& shape, Vector3 point) {
    if (shape.Kind == ShapeKind::Box) {
        return shape.Centre + shape.Rotation * ClampToBox(shape.Rotation.Inverse() * (point - shape.Centre), shape.Arm);
    }
    const Vector3 onSpine = ClosestOnSpine(shape, point);
    return onSpine + ClampLength(point - onSpine, shape.Radius);
}

}  // namespace Orvane
