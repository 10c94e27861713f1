#include "engine/ui/ScreenMap.h"

#include "engine/render/Camera.h"

namespace Orvane {

std::optional<ScreenMap> ScreenMap::Of(const Matrix4& toWorld, const Camera& camera) {
    const Vector3 place = toWorld.Position(), origin = camera.WorldToScreen(place);
    if (!(origin.z > 0)) return std::nullopt;

    // A unit may be too short to survive being added to a far place, so each axis is measured over a metre.
    const auto onScreen = [&](Vector3 axis) {
        return (camera.WorldToScreen(place + axis.Normalised()) - origin).XY() * axis.Length();
    };
    return ScreenMap{origin.XY(), onScreen(toWorld.Columns[0].XYZ()), onScreen(toWorld.Columns[1].XYZ())};
}

}  // namespace Orvane
