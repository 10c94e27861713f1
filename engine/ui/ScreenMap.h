#pragma once

#include <optional>

#include "engine/base/Bounds.h"
#include "engine/base/Matrix.h"

namespace Orvane {

class Camera;

/// Takes points of a flat thing to pixels of the screen.
struct ScreenMap {
    Vector2 Origin;
    Vector2 Right{1, 0};  ///< one unit along each of its axes
    Vector2 Up{0, 1};

    /// For a world whose x and y are pixels.
    static ScreenMap Of(const Matrix4& toWorld) {
        return {toWorld.Position().XY(), toWorld.Columns[0].XYZ().XY(), toWorld.Columns[1].XYZ().XY()};
    }
    /// None for what lies behind the camera. In perspective it is exact at the origin only.
    static std::optional<ScreenMap> Of(const Matrix4& toWorld, const Camera& camera);

    Vector2 ToScreen(Vector2 point) const { return Origin + Right * point.x + Up * point.y; }

    /// The upright box around the area.
    Rect ToScreen(const Rect& area) const {
        const Vector2 along = Right * area.width, up = Up * area.height;
        const Vector2 size{std::abs(along.x) + std::abs(up.x), std::abs(along.y) + std::abs(up.y)};
        return Rect::FromSize(ToScreen(area.Centre()) - size / 2, size);
    }

    /// None when the thing covers no area on the screen.
    std::optional<Vector2> FromScreen(Vector2 pixel) const {
        const float determinant = Cross(Right, Up);
        if (std::abs(determinant) < 1e-12f) return std::nullopt;
        return Vector2{Cross(pixel - Origin, Up), Cross(Right, pixel - Origin)} / determinant;
    }

    bool IsUpright() const { return std::abs(Right.y) + std::abs(Up.x) < 1e-4f * std::abs(Right.x); }
};

}  // namespace Orvane
