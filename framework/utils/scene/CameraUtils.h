#pragma once

#include "engine/base/Vector.h"

namespace Orvane {
class Camera;
class Canvas;
class Renderer;
}  // namespace Orvane

namespace Veskar::Framework::Utils {

struct CameraUtils {
    static float HalfHorizontalFOVRadians(const Camera& camera);
    /// A point on the very edge of the picture is not seen.
    static bool CameraCanSeePoint(const Camera& camera, Vector3 point);
    static bool CanSeeRenderer(const Camera& camera, const Renderer& renderer);
};

struct CanvasUtils {
    /// Where a widget of the canvas must stand to cover the point in the camera's picture.
    static Vector3 ConvertWorldPositionToCanvas(const Camera& camera, Canvas& canvas, Vector3 worldPosition);
};

}  // namespace Veskar::Framework::Utils
