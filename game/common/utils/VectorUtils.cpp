#include "game/common/utils/VectorUtils.h"

#include <array>

#include "engine/base/Quaternion.h"
#include "engine/base/Random.h"

namespace Veskar::Mirel::Utils {

namespace {

constexpr std::array<Vector3, 8> k_localVectorPoints{
    {{0, 0, -1}, {-1, 0, 0}, {1, 0, 0}, {0, 0, 1}, {1, 0, -1}, {-1, 0, 1}, {-1, 0, -1}, {1, 0, 1}}};

}  // namespace

Vector3 VectorUtils::GetRandomPointOnConeFromCenter(Vector3 center, float minAngle, float maxAngle, float minRange,
                                                    float maxRange) {
    const Quaternion turn = Quaternion::AxisAngle(Vector3::Up(), Random::Range(minAngle, maxAngle));
    return center + turn * Vector3::Right() * Random::Range(minRange, maxRange);
}

Vector3 VectorUtils::GetLocalVectorsByDistance(int index, float distance, Vector3 center) {
    const bool isListed = index >= 0 && index < std::ssize(k_localVectorPoints);
    return center + k_localVectorPoints[isListed ? index : Random::Index(k_localVectorPoints.size())] * distance;
}

}  // namespace Veskar::Mirel::Utils
