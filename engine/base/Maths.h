#pragma once

// Arithmetic on single numbers. Angles are degrees unless a name says radians. Division by zero follows IEEE, and
// conversions to whole numbers give the same result on every processor.

#include <cmath>
#include <cstdint>
#include <limits>
#include <type_traits>

#include "engine/base/Orvane.h"

namespace Orvane {

inline constexpr float Pi = 3.14159265358979f;
inline constexpr float Infinity = std::numeric_limits<float>::infinity();

constexpr float ToRadians(float degrees) {
    return degrees * (Pi / 180.f);
}
constexpr float ToDegrees(float radians) {
    return radians * (180.f / Pi);
}

/// Truncates. What does not fit, infinity and NaN included, gives the most negative number.
constexpr int ToInt(double value) {
    return value > -2147483649.0 && value < 2147483648.0 ? static_cast<int>(value) : std::numeric_limits<int>::min();
}

/// As `ToInt`, with 64 bits.
constexpr std::int64_t ToLong(double value) {
    return value >= -0x1p63 && value < 0x1p63 ? static_cast<std::int64_t>(value)
                                              : std::numeric_limits<std::int64_t>::min();
}

inline int FloorToInt(double value) {
    return ToInt(std::floor(value));
}
inline int CeilToInt(double value) {
    return ToInt(std::ceil(value));
}

/// Halves go to the even neighbour; `std::round` takes them away from zero.
inline int RoundToInt(double value) {
    return ToInt(std::nearbyint(value));
}

/// Unlike `std::clamp` it accepts crossed limits: the lower one is tested first.
template <class Number>
constexpr Number Clamp(Number value, std::type_identity_t<Number> min, std::type_identity_t<Number> max) {
    return value < min ? min : value > max ? max : value;
}

constexpr float Clamp01(float value) {
    return Clamp(value, 0.f, 1.f);
}
constexpr float Square(float value) {
    return value * value;
}

/// 1 or -1; zero counts as positive.
constexpr float Sign(float value) {
    return value >= 0 ? 1.f : -1.f;
}

constexpr float LerpUnclamped(float from, float to, float share) {
    return from + (to - from) * share;
}
constexpr float Lerp(float from, float to, float share) {
    return LerpUnclamped(from, to, Clamp01(share));
}

/// How far `value` lies on the way, in 0..1; 0 when the way has no length.
constexpr float InverseLerp(float from, float to, float value) {
    return from == to ? 0.f : Clamp01((value - from) / (to - from));
}

/// Never overshoots; a negative step leads away.
inline float MoveTowards(float current, float target, float maxStep) {
    return std::abs(target - current) <= maxStep ? target : current + Sign(target - current) * maxStep;
}

/// Wraps into 0..length, negative values too.
inline float Repeat(float value, float length) {
    return Clamp(value - std::floor(value / length) * length, 0.f, length);
}

/// Runs from 0 to `length` and back, again and again.
inline float PingPong(float value, float length) {
    return length - std::abs(Repeat(value, 2 * length) - length);
}

/// The shorter turn from one angle to another, in -180..180.
inline float DeltaAngle(float from, float to) {
    const float turn = Repeat(to - from, 360);
    return turn > 180 ? turn - 360 : turn;
}

inline float LerpAngle(float from, float to, float share) {
    return from + DeltaAngle(from, to) * Clamp01(share);
}

}  // namespace Orvane
