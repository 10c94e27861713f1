#include "engine/render/Light.h"

#include "engine/render/InPlay.h"
#include "engine/scene/Transform.h"

namespace Orvane {
namespace {

struct AmbientLight {
    Colour Value = Lighting{}.Ambient;
};

}  // namespace

Colour Light::Ambient() {
    return Global<AmbientLight>().Value;
}

void Light::SetAmbient(Orvane::Colour colour) {
    Global<AmbientLight>().Value = colour;
}

void Light::OnPlayChanged(bool isInPlay) {
    InPlay<Light>::Set(this, isInPlay);
}

Lighting Lighting::Current() {
    const Light* light = InPlay<Light>::Latest();
    if (!light) return {.Ambient = Light::Ambient()};
    return {.TowardsLight = -light->GetTransform().Forward(),
            .LightColour = light->Colour,
            .Strength = light->Intensity,
            .Ambient = Light::Ambient(),
            .ShadowStrength = light->Shadows == ShadowKind::None ? 0 : light->ShadowStrength};
}

}  // namespace Orvane
