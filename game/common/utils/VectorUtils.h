#pragma once

// Where drops fall.

#include "engine/base/Vector.h"

namespace Veskar::Mirel::Utils {

struct VectorUtils {
    /// At the height of `center`. The angles are degrees about the vertical, clockwise from +x as seen from above.
    static Vector3 GetRandomPointOnConeFromCenter(Vector3 center, float minAngle, float maxAngle, float minRange,
                                                  float maxRange);
    /// One of eight places on a square around `center`, the sides before the corners; any of them from index 8 on.
    static Vector3 GetLocalVectorsByDistance(int index, float distance, Vector3 center);
};

}  // namespace Veskar::Mirel::Utils
