#pragma once

// Points and directions: x is right, y up, z forward, and the ground is the plane of x and z.
// `==` forgives rounding: two vectors are equal when the square of their difference is below 1e-10. As keys of a map
// they are told apart by their exact numbers.

#include <concepts>
#include <cstddef>
#include <typeindex>  // the lightest header that declares std::hash

#include "engine/base/Maths.h"

namespace Orvane {

/// Up to this length a vector has no direction.
inline constexpr float NegligibleLength = 1e-5f;

struct Vector2 {
    float x = 0, y = 0;

    static constexpr Vector2 Zero() { return {}; }
    static constexpr Vector2 One() { return {1, 1}; }
    static constexpr Vector2 Right() { return {1, 0}; }
    static constexpr Vector2 Left() { return {-1, 0}; }
    static constexpr Vector2 Up() { return {0, 1}; }
    static constexpr Vector2 Down() { return {0, -1}; }

    constexpr float SquaredLength() const { return x * x + y * y; }
    float Length() const { return std::sqrt(SquaredLength()); }
    constexpr bool IsZero() const { return SquaredLength() < 1e-10f; }
    /// Zero when the length is negligible.
    Vector2 Normalised() const {
        const float length = Length();
        return length > NegligibleLength ? *this / length : Zero();
    }

    constexpr float& operator[](int axis) { return axis == 0 ? x : y; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : y; }

    constexpr Vector2 operator-() const { return {-x, -y}; }
    constexpr Vector2 operator+(Vector2 other) const { return {x + other.x, y + other.y}; }
    constexpr Vector2 operator-(Vector2 other) const { return {x - other.x, y - other.y}; }
    constexpr Vector2 operator*(float factor) const { return {x * factor, y * factor}; }
    constexpr Vector2 operator/(float divisor) const { return {x / divisor, y / divisor}; }
    constexpr Vector2& operator+=(Vector2 other) { return *this = *this + other; }
    constexpr Vector2& operator-=(Vector2 other) { return *this = *this - other; }
    constexpr Vector2& operator*=(float factor) { return *this = *this * factor; }
    constexpr Vector2& operator/=(float divisor) { return *this = *this / divisor; }
    constexpr bool operator==(const Vector2& other) const { return (*this - other).IsZero(); }
    friend constexpr Vector2 operator*(float factor, Vector2 vector) { return vector * factor; }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    static constexpr Vector3 Zero() { return {}; }
    static constexpr Vector3 One() { return {1, 1, 1}; }
    static constexpr Vector3 Right() { return {1, 0, 0}; }
    static constexpr Vector3 Left() { return {-1, 0, 0}; }
    static constexpr Vector3 Up() { return {0, 1, 0}; }
    static constexpr Vector3 Down() { return {0, -1, 0}; }
    static constexpr Vector3 Forward() { return {0, 0, 1}; }
    static constexpr Vector3 Back() { return {0, 0, -1}; }
    static constexpr Vector3 FromXY(Vector2 onScreen, float z = 0) { return {onScreen.x, onScreen.y, z}; }
    static constexpr Vector3 FromXZ(Vector2 onGround, float y = 0) { return {onGround.x, y, onGround.y}; }

    constexpr Vector2 XY() const { return {x, y}; }
    constexpr Vector2 XZ() const { return {x, z}; }
    constexpr Vector3 WithX(float value) const { return {value, y, z}; }
    constexpr Vector3 WithY(float value) const { return {x, value, z}; }
    constexpr Vector3 WithZ(float value) const { return {x, y, value}; }
    /// Without its height.
    constexpr Vector3 Flat() const { return {x, 0, z}; }

    constexpr float SquaredLength() const { return x * x + y * y + z * z; }
    float Length() const { return std::sqrt(SquaredLength()); }
    constexpr bool IsZero() const { return SquaredLength() < 1e-10f; }
    /// Zero when the length is negligible.
    Vector3 Normalised() const {
        const float length = Length();
        return length > NegligibleLength ? *this / length : Zero();
    }

    constexpr float& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : z; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : axis == 1 ? y : z; }

    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    constexpr Vector3 operator+(Vector3 other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vector3 operator-(Vector3 other) const { return {x - other.x, y - other.y, z - other.z}; }
    constexpr Vector3 operator*(float factor) const { return {x * factor, y * factor, z * factor}; }
    constexpr Vector3 operator/(float divisor) const { return {x / divisor, y / divisor, z / divisor}; }
    constexpr Vector3& operator+=(Vector3 other) { return *this = *this + other; }
    constexpr Vector3& operator-=(Vector3 other) { return *this = *this - other; }
    constexpr Vector3& operator*=(float factor) { return *this = *this * factor; }
    constexpr Vector3& operator/=(float divisor) { return *this = *this / divisor; }
    constexpr bool operator==(const Vector3& other) const { return (*this - other).IsZero(); }
    friend constexpr Vector3 operator*(float factor, Vector3 vector) { return vector * factor; }
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    static constexpr Vector4 Zero() { return {}; }
    static constexpr Vector4 One() { return {1, 1, 1, 1}; }

    constexpr Vector3 XYZ() const { return {x, y, z}; }
    constexpr float SquaredLength() const { return x * x + y * y + z * z + w * w; }

    constexpr float& operator[](int axis) { return axis == 0 ? x : axis == 1 ? y : axis == 2 ? z : w; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : axis == 1 ? y : axis == 2 ? z : w; }

    constexpr Vector4 operator+(Vector4 other) const { return {x + other.x, y + other.y, z + other.z, w + other.w}; }
    constexpr Vector4 operator-(Vector4 other) const { return {x - other.x, y - other.y, z - other.z, w - other.w}; }
    constexpr Vector4 operator*(float factor) const { return {x * factor, y * factor, z * factor, w * factor}; }
    constexpr bool operator==(const Vector4& other) const { return (*this - other).SquaredLength() < 1e-10f; }
};

struct Vector2Int {
    int x = 0, y = 0;

    constexpr Vector2 ToFloats() const { return {static_cast<float>(x), static_cast<float>(y)}; }

    constexpr Vector2Int operator+(Vector2Int other) const { return {x + other.x, y + other.y}; }
    constexpr Vector2Int operator-(Vector2Int other) const { return {x - other.x, y - other.y}; }
    constexpr Vector2Int operator*(int factor) const { return {x * factor, y * factor}; }
    bool operator==(const Vector2Int&) const = default;
};

struct Vector3Int {
    int x = 0, y = 0, z = 0;

    constexpr Vector3Int operator+(Vector3Int other) const { return {x + other.x, y + other.y, z + other.z}; }
    constexpr Vector3Int operator-(Vector3Int other) const { return {x - other.x, y - other.y, z - other.z}; }
    constexpr Vector3Int operator*(int factor) const { return {x * factor, y * factor, z * factor}; }
    bool operator==(const Vector3Int&) const = default;
};

constexpr float Dot(Vector2 a, Vector2 b) {
    return a.x * b.x + a.y * b.y;
}
constexpr float Dot(Vector3 a, Vector3 b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

/// Positive when `b` lies anticlockwise of `a`.
constexpr float Cross(Vector2 a, Vector2 b) {
    return a.x * b.y - a.y * b.x;
}
constexpr Vector3 Cross(Vector3 a, Vector3 b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}

/// Multiplies axis by axis.
constexpr Vector2 Scaled(Vector2 a, Vector2 b) {
    return {a.x * b.x, a.y * b.y};
}
constexpr Vector3 Scaled(Vector3 a, Vector3 b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}

constexpr Vector2 Min(Vector2 a, Vector2 b) {
    return {a.x < b.x ? a.x : b.x, a.y < b.y ? a.y : b.y};
}
constexpr Vector2 Max(Vector2 a, Vector2 b) {
    return {a.x > b.x ? a.x : b.x, a.y > b.y ? a.y : b.y};
}
constexpr Vector3 Min(Vector3 a, Vector3 b) {
    return Vector3::FromXY(Min(a.XY(), b.XY()), a.z < b.z ? a.z : b.z);
}
constexpr Vector3 Max(Vector3 a, Vector3 b) {
    return Vector3::FromXY(Max(a.XY(), b.XY()), a.z > b.z ? a.z : b.z);
}
inline Vector3 Abs(Vector3 vector) {
    return {std::abs(vector.x), std::abs(vector.y), std::abs(vector.z)};
}

/// What reads the same in the plane and in space.
template <class Type>
concept AnyVector = std::same_as<Type, Vector2> || std::same_as<Type, Vector3>;

template <AnyVector Vector = Vector3>
float Distance(Vector a, Vector b) {
    return (a - b).Length();
}

template <AnyVector Vector = Vector3>
constexpr float SquaredDistance(Vector a, Vector b) {
    return (a - b).SquaredLength();
}

template <AnyVector Vector = Vector3>
constexpr Vector LerpUnclamped(Vector from, Vector to, float share) {
    return from + (to - from) * share;
}

template <AnyVector Vector = Vector3>
constexpr Vector Lerp(Vector from, Vector to, float share) {
    return LerpUnclamped(from, to, Clamp01(share));
}

/// Never overshoots; a negative step leads away.
template <AnyVector Vector = Vector3>
Vector MoveTowards(Vector current, Vector target, float maxStep) {
    const Vector way = target - current;
    const float length = way.Length();
    return length == 0 || length <= maxStep ? target : current + way / length * maxStep;
}

template <AnyVector Vector = Vector3>
Vector ClampLength(Vector vector, float maxLength) {
    return vector.SquaredLength() > Square(maxLength) ? vector / vector.Length() * maxLength : vector;
}

/// Bounces off a surface whose `normal` has length 1.
template <AnyVector Vector = Vector3>
constexpr Vector Reflect(Vector direction, Vector normal) {
    return direction - normal * (2 * Dot(direction, normal));
}

/// The part of `vector` that runs along `axis`.
template <AnyVector Vector = Vector3>
constexpr Vector Project(Vector vector, Vector axis) {
    const float squared = axis.SquaredLength();
    return squared > 0 ? axis * (Dot(vector, axis) / squared) : Vector{};
}

constexpr Vector3 ProjectOnPlane(Vector3 vector, Vector3 normal) {
    return vector - Project(vector, normal);
}

/// A quarter turn anticlockwise.
constexpr Vector2 Perpendicular(Vector2 vector) {
    return {-vector.y, vector.x};
}
/// Turned anticlockwise.
Vector2 Rotated(Vector2 vector, float degrees);
/// Some direction of length 1 at a right angle to `direction`; a level one wherever that is settled.
Vector3 Perpendicular(Vector3 direction);

/// Degrees in 0..180; 0 when one of them has no length.
float Angle(Vector2 from, Vector2 to);
float Angle(Vector3 from, Vector3 to);
/// Degrees in -180..180, anticlockwise.
float SignedAngle(Vector2 from, Vector2 to);
/// Degrees in -180..180; about the up axis, a turn to the right is positive.
float SignedAngle(Vector3 from, Vector3 to, Vector3 axis);

/// The hash of all vector types; 0 and -0 are the same.
std::size_t HashOfCoordinates(double x, double y, double z = 0);

}  // namespace Orvane

template <>
struct std::hash<Orvane::Vector2> {
    std::size_t operator()(Orvane::Vector2 key) const { return Orvane::HashOfCoordinates(key.x, key.y); }
};

template <>
struct std::hash<Orvane::Vector3> {
    std::size_t operator()(Orvane::Vector3 key) const { return Orvane::HashOfCoordinates(key.x, key.y, key.z); }
};

template <>
struct std::hash<Orvane::Vector2Int> {
    std::size_t operator()(Orvane::Vector2Int key) const { return Orvane::HashOfCoordinates(key.x, key.y); }
};

template <>
struct std::hash<Orvane::Vector3Int> {
    std::size_t operator()(Orvane::Vector3Int key) const { return Orvane::HashOfCoordinates(key.x, key.y, key.z); }
};
