#include "engine/base/Maths.h"

#include <algorithm>

#include "engine/base/Vector.h"

namespace Orvane {

bool NearlyEqual(float a, float b) {
    constexpr float k_floor = 8 * std::numeric_limits<float>::denorm_min();
    return a == b || std::abs(b - a) < std::max(1e-6f * std::max(std::abs(a), std::abs(b)), k_floor);
}

float SmoothDamp(float current, float target, float& velocity, float smoothSeconds, float elapsed, float maxSpeed) {
    Vector3 alongX{velocity};
    const float next = SmoothDamp(Vector3{current}, Vector3{target}, alongX, smoothSeconds, elapsed, maxSpeed).x;
    velocity = alongX.x;
    return next;
}

}  // namespace Orvane
