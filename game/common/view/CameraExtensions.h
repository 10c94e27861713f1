#pragma once

// The view box: the ground that a parallel camera shows when it looks at `center`, made larger by a size offset.
// The offset counts like the camera's own size, so that along x it is multiplied by the screen's aspect.

#include "engine/base/Bounds.h"

namespace Orvane {
class Camera;
}

namespace Veskar::Mirel::Utils {

struct CameraExtensions {
    static constexpr float YPosition = 5;                   ///< the height of the box
    static constexpr float RotationHeightMatchOffset = 15;  ///< added to its depth, since the camera is tilted

    static Bounds GetCalculatedBounds(const Camera& camera, Vector3 center, Vector3 positionOffset, Vector2 sizeOffset);
    static Bounds GetBounds(const Camera& camera, Vector3 center, Vector2 sizeOffset = {}) {
        return GetCalculatedBounds(camera, center, {}, sizeOffset);
    }
};

}  // namespace Veskar::Mirel::Utils
