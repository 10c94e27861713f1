#pragma once

// Sines, powers and logarithms with the same result on every processor, so that one seed gives one run. Those of C
// libraries differ in the last bit of a float; worked out in doubles and then rounded, they agree.

#include <cmath>

#include "engine/base/Orvane.h"

namespace Orvane {

inline float Sin(float radians) {
    return static_cast<float>(std::sin(double{radians}));
}
inline float Cos(float radians) {
    return static_cast<float>(std::cos(double{radians}));
}
inline float Tan(float radians) {
    return static_cast<float>(std::tan(double{radians}));
}
/// In radians.
inline float ArcCos(float cosine) {
    return static_cast<float>(std::acos(double{cosine}));
}
/// In radians, -Pi..Pi: how far {x, y} is turned from {1, 0}.
inline float ArcTan(float y, float x) {
    return static_cast<float>(std::atan2(double{y}, double{x}));
}
inline float Exp(float power) {
    return static_cast<float>(std::exp(double{power}));
}
inline float Pow(float base, float power) {
    return static_cast<float>(std::pow(double{base}, double{power}));
}
inline float Log2(float value) {
    return static_cast<float>(std::log2(double{value}));
}

}  // namespace Orvane
