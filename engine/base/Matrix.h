#pragma once

#include "engine/base/Quaternion.h"

namespace Orvane {

/// Takes points from one space to another; `a * b` is first `b`, then `a`. Stored column by column, as OpenGL wants.
struct Matrix4 {
    Vector4 Columns[4] = {{1, 0, 0, 0}, {0, 1, 0, 0}, {0, 0, 1, 0}, {0, 0, 0, 1}};

    static constexpr Matrix4 Identity() { return {}; }
    /// Scales, then rotates, then moves.
    static Matrix4 Compose(Vector3 position, Quaternion rotation, Vector3 scale);
    /// From the space of an eye that looks along +z to OpenGL's clip space; `aspect` is width over height.
    static Matrix4 Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane);
    static Matrix4 Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane);

    constexpr float& At(int row, int column) { return Columns[column][row]; }
    constexpr float At(int row, int column) const { return Columns[column][row]; }
    /// The sixteen numbers.
    const float* Data() const { return &Columns[0].x; }
    constexpr Vector3 Position() const { return Columns[3].XYZ(); }

    /// Leaves the position out.
    constexpr Vector3 ApplyToVector(Vector3 vector) const {
        return Columns[0].XYZ() * vector.x + Columns[1].XYZ() * vector.y + Columns[2].XYZ() * vector.z;
    }
    constexpr Vector3 ApplyToPoint(Vector3 point) const { return ApplyToVector(point) + Position(); }
    /// As `ApplyToPoint`, with the division that a perspective needs.
    constexpr Vector3 ProjectPoint(Vector3 point) const {
        const Vector4 projected = *this * Vector4{point.x, point.y, point.z, 1};
        return projected.XYZ() / projected.w;
    }

    /// All zeroes when there is none, as for a scale of 0.
    Matrix4 Inverse() const;
    Matrix4 Transposed() const;

    constexpr Vector4 operator*(Vector4 vector) const {
        return Columns[0] * vector.x + Columns[1] * vector.y + Columns[2] * vector.z + Columns[3] * vector.w;
    }
    constexpr Matrix4 operator*(const Matrix4& first) const {
        return {
            {*this * first.Columns[0], *this * first.Columns[1], *this * first.Columns[2], *this * first.Columns[3]}};
    }
    bool operator==(const Matrix4&) const = default;
};

}  // namespace Orvane
