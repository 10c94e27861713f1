#include "game/common/view/CameraExtensions.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

namespace Veskar::Mirel::Utils {

namespace {

constexpr float k_centreHeight = -1;

}  // namespace

Bounds CameraExtensions::GetCalculatedBounds(const Camera& camera, Vector3 center, Vector3 positionOffset,
                                             Vector2 sizeOffset) {
    const float width = 2 * Screen::Aspect() * (camera.OrthographicSize + sizeOffset.x);
    const float depth = 2 * (camera.OrthographicSize + sizeOffset.y) + RotationHeightMatchOffset;
    return Bounds::FromSize((center + positionOffset).WithY(k_centreHeight), {width, YPosition, depth});
}

}  // namespace Veskar::Mirel::Utils
