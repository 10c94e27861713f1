#include "engine/base/Matrix.h"

#include "engine/base/Curves.h"

namespace Orvane {
namespace {

constexpr Vector4 Extended(Vector3 vector, float w) {
    return {vector.x, vector.y, vector.z, w};
}

}  // namespace

Matrix4 Matrix4::Compose(Vector3 position, Quaternion rotation, Vector3 scale) {
    const auto [x, y, z, w] = rotation;
    const Vector3 right{1 - 2 * (y * y + z * z), 2 * (x * y + z * w), 2 * (x * z - y * w)};
    const Vector3 up{2 * (x * y - z * w), 1 - 2 * (x * x + z * z), 2 * (y * z + x * w)};
    const Vector3 forward{2 * (x * z + y * w), 2 * (y * z - x * w), 1 - 2 * (x * x + y * y)};
    return {{Extended(right * scale.x, 0), Extended(up * scale.y, 0), Extended(forward * scale.z, 0),
             Extended(position, 1)}};
}

Matrix4 Matrix4::Perspective(float verticalDegrees, float aspect, float nearPlane, float farPlane) {
    const float zoom = 1 / Tan(ToRadians(verticalDegrees) / 2);
    const float depth = farPlane - nearPlane;
    return {{{zoom / aspect, 0, 0, 0},
             {0, zoom, 0, 0},
             {0, 0, (farPlane + nearPlane) / depth, 1},
             {0, 0, -2 * farPlane * nearPlane / depth, 0}}};
}

Matrix4 Matrix4::Orthographic(float left, float right, float bottom, float top, float nearPlane, float farPlane) {
    const Vector3 scale{2 / (right - left), 2 / (top - bottom), 2 / (farPlane - nearPlane)};
    const Vector3 centre = Vector3{left + right, bottom + top, nearPlane + farPlane} / 2;
    return Compose(-Scaled(centre, scale), Quaternion::Identity(), scale);
}

Matrix4 Matrix4::Inverse() const {
    // By cross products of the columns' upper parts a, b, c, d and the bottom row x, y, z, w.
    const Vector3 a = Columns[0].XYZ(), b = Columns[1].XYZ(), c = Columns[2].XYZ(), d = Columns[3].XYZ();
    const float x = Columns[0].w, y = Columns[1].w, z = Columns[2].w, w = Columns[3].w;
    const Vector3 crossAB = Cross(a, b), crossCD = Cross(c, d);
    const Vector3 mixAB = a * y - b * x, mixCD = c * w - d * z;

    const float determinant = Dot(crossAB, mixCD) + Dot(crossCD, mixAB);
    if (determinant == 0) return {{{}, {}, {}, {}}};

    const float factor = 1 / determinant;
    const Matrix4 rows{{Extended(Cross(b, mixCD) + crossCD * y, -Dot(b, crossCD)) * factor,
                        Extended(Cross(mixCD, a) - crossCD * x, Dot(a, crossCD)) * factor,
                        Extended(Cross(d, mixAB) + crossAB * w, -Dot(d, crossAB)) * factor,
                        Extended(Cross(mixAB, c) - crossAB * z, Dot(c, crossAB)) * factor}};
    return rows.Transposed();
}

Matrix4 Matrix4::Transposed() const {
    Matrix4 result;
    for (int row = 0; row < 4; ++row) result.Columns[row] = {At(row, 0), At(row, 1), At(row, 2), At(row, 3)};
    return result;
}

}  // namespace Orvane
