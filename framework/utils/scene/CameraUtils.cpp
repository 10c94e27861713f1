#include "framework/utils/scene/CameraUtils.h"

#include "engine/base/Curves.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"

namespace Veskar::Framework::Utils {

float CameraUtils::HalfHorizontalFOVRadians(const Camera& camera) {
    return ArcTan(Tan(ToRadians(camera.FieldOfView) / 2) * camera.Aspect(), 1);
}

bool CameraUtils::CameraCanSeePoint(const Camera& camera, Vector3 point) {
    const Vector3 seen = camera.WorldToViewport(point);
    return seen.x > 0 && seen.x < 1 && seen.y > 0 && seen.y < 1 && seen.z > 0;
}

bool CameraUtils::CanSeeRenderer(const Camera& camera, const Renderer& renderer) {
    return camera.Sees(renderer.WorldBounds());
}

Vector3 CanvasUtils::ConvertWorldPositionToCanvas(const Camera& camera, Canvas& canvas, Vector3 worldPosition) {
    const Rect area = Rectangle::Of(canvas.GetObject()).Area();
    const Vector2 onCanvas = area.Min() + Scaled(area.Size(), camera.WorldToViewport(worldPosition).XY());
    return canvas.GetTransform().PointToWorld(Vector3::FromXY(onCanvas));
}

}  // namespace Veskar::Framework::Utils
