/*
 * Makes one directional light from a prefab and writes the arena's values on to the copy, so the
 * prefab keeps its own. The ambient colour is set apart from that light.
 */
#include "game/arena/sceneservices/LightService.h"

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/scene/Copy.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Lighting::Controller {

void LightService::Initialise() {
    const auto* original = Assets::Load<Light>(TemplatePath);
    // Leaves the ambient colour as it was and the instance empty, so `Dispose` then has nothing to
    // destroy.
    if (!original) return Log::Error(Format("No light prefab found with path: {0}", TemplatePath));

    Light& light = Instantiate(
        *original, {.Position = Vector3{}, .Rotation = Quaternion::Euler(_lightingData.DirectionalRotation)});
    _lightInstance = light.GetObject();
    light.Intensity = _lightingData.DirectionalIntensity;
    light.Colour = _lightingData.DirectionalColor;
    light.Shadows = _lightingData.DirectionalShadowType;
    // Without shadows the strength from the prefab stays.
    if (!_lightingData.IsNoneShadowType()) light.ShadowStrength = _lightingData.DirectionalShadowStrength;
    Light::SetAmbient(_lightingData.AmbientColor);
}

void LightService::Dispose() {
    if (_lightInstance) _lightInstance->Destroy();
}

}  // namespace Veskar::Mirel::Lighting::Controller
