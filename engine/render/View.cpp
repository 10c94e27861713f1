#include "engine/render/View.h"

#include <algorithm>

#include "engine/base/Curves.h"

namespace Orvane {

Vector3 View::ToViewport(Vector3 point) const {
    const Vector3 offset = point - Position;
    const float depth = Dot(offset, Forward);
    if (!Orthographic && depth == 0) return {};

    const Vector2 size = HalfSize * (Orthographic ? 2 : 2 * depth);
    return {0.5f + Dot(offset, Right) / size.x, 0.5f + Dot(offset, Up) / size.y, depth};
}

Vector3 View::FromViewport(Vector3 point) const {
    const Vector2 size = HalfSize * (Orthographic ? 2 : 2 * point.z);
    return Position + Right * ((point.x - 0.5f) * size.x) + Up * ((point.y - 0.5f) * size.y) + Forward * point.z;
}

float View::PixelsPerMetre(Vector3 at) const {
    return Pixels.y / (2 * HalfSize.y * (Orthographic ? 1 : std::max(DepthOf(at), NearPlane)));
}

bool View::Sees(const Bounds& box) const {
    const Vector3 offset = box.Centre - Position;
    const auto reaches = [&](Vector3 outward, float limit) {
        return Dot(offset, outward) - Dot(box.Extents, Abs(outward)) <= limit;
    };
    const auto reachesSide = [&](Vector3 side, float half) {
        return Orthographic ? reaches(side, half) : reaches(side - Forward * half, 0);
    };
    return reachesSide(Right, HalfSize.x) && reachesSide(-Right, HalfSize.x) && reachesSide(Up, HalfSize.y) &&
           reachesSide(-Up, HalfSize.y) && reaches(Forward, FarPlane) && reaches(-Forward, -NearPlane);
}

Matrix4 View::ToClip() const {
    Matrix4 toEye;
    const Vector3 axes[] = {Right, Up, Forward};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) toEye.At(row, column) = axes[row][column];
        toEye.At(row, 3) = -Dot(axes[row], Position);
    }
    if (Orthographic)
        return Matrix4::Orthographic(-HalfSize.x, HalfSize.x, -HalfSize.y, HalfSize.y, NearPlane, FarPlane) * toEye;
    return Matrix4::Perspective(2 * ToDegrees(ArcTan(HalfSize.y, 1)), HalfSize.x / HalfSize.y, NearPlane, FarPlane) *
           toEye;
}

}  // namespace Orvane
