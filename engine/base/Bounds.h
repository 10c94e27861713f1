#pragma once

// Boxes and rectangles that lie along the axes. Their edges count as inside.

#include "engine/base/Vector.h"

namespace Orvane {

struct Bounds {
    Vector3 Centre;
    Vector3 Extents;  // half the size

    static constexpr Bounds FromSize(Vector3 centre, Vector3 size) { return {centre, size / 2}; }
    static constexpr Bounds FromCorners(Vector3 min, Vector3 max) { return {(min + max) / 2, (max - min) / 2}; }

    constexpr Vector3 Size() const { return Extents * 2; }
    constexpr Vector3 Min() const { return Centre - Extents; }
    constexpr Vector3 Max() const { return Centre + Extents; }

    constexpr bool Contains(Vector3 point) const { return Intersects({point, {}}); }
    constexpr bool Intersects(const Bounds& other) const {
        const Vector3 min = Min(), max = Max(), otherMin = other.Min(), otherMax = other.Max();
        return min.x <= otherMax.x && max.x >= otherMin.x && min.y <= otherMax.y && max.y >= otherMin.y &&
               min.z <= otherMax.z && max.z >= otherMin.z;
    }
    /// The point itself when it is inside.
    constexpr Vector3 ClosestPoint(Vector3 point) const { return Orvane::Min(Orvane::Max(point, Min()), Max()); }

    /// The smallest box around both.
    constexpr Bounds Including(const Bounds& other) const {
        return FromCorners(Orvane::Min(Min(), other.Min()), Orvane::Max(Max(), other.Max()));
    }
    constexpr Bounds Including(Vector3 point) const { return Including(Bounds{point, {}}); }
    /// Larger by `margin` on every side.
    constexpr Bounds Grown(float margin) const { return {Centre, Extents + Vector3::One() * margin}; }

    bool operator==(const Bounds&) const = default;
};

struct Rect {
    float x = 0, y = 0;  // the corner with the lowest coordinates
    float width = 0, height = 0;

    static constexpr Rect FromSize(Vector2 min, Vector2 size) { return {min.x, min.y, size.x, size.y}; }
    static constexpr Rect FromCorners(Vector2 min, Vector2 max) { return FromSize(min, max - min); }

    constexpr Vector2 Size() const { return {width, height}; }
    constexpr Vector2 Min() const { return {x, y}; }
    constexpr Vector2 Max() const { return {x + width, y + height}; }
    constexpr Vector2 Centre() const { return Min() + Size() / 2; }
    constexpr bool IsEmpty() const { return width <= 0 || height <= 0; }

    constexpr bool Contains(Vector2 point) const { return Intersects({point.x, point.y, 0, 0}); }
    constexpr bool Intersects(const Rect& other) const {
        return x <= other.Max().x && Max().x >= other.x && y <= other.Max().y && Max().y >= other.y;
    }
    /// What both cover; empty when that is nothing.
    constexpr Rect Intersection(const Rect& other) const {
        const Vector2 min = Orvane::Max(Min(), other.Min());
        return FromCorners(min, Orvane::Max(min, Orvane::Min(Max(), other.Max())));
    }
    /// Larger by `margin` on every side.
    constexpr Rect Grown(float margin) const {
        return {x - margin, y - margin, width + 2 * margin, height + 2 * margin};
    }

    bool operator==(const Rect&) const = default;
};

}  // namespace Orvane
