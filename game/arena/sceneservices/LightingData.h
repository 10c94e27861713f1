#pragma once

#include <vector>

#include "engine/assets/Asset.h"
#include "engine/render/Light.h"
#include "game/arena/sceneservices/MaterialPropertyOverride.h"

namespace Veskar::Mirel::Lighting {

/// The light of an arena. Its colour makes the light tone of every figure, the ambient colour the shade.
struct LightingData : Asset {
    bool IsNoneShadowType() const { return DirectionalShadowType == ShadowKind::None; }

    Vector3 DirectionalRotation;  // degrees
    float DirectionalIntensity = 1;
    Colour DirectionalColor = Colour::White();
    float DirectionalIndirectMultiplier = 1;  // has no effect
    ShadowKind DirectionalShadowType = ShadowKind::None;
    float DirectionalShadowStrength = 1;
    Colour AmbientColor = Colour::Black();
    std::vector<Systems::MaterialMapping::MaterialPropertyOverride> MaterialPropertyOverrides;

    ORVANE_MEMBERS(LightingData, (Asset), DirectionalRotation, DirectionalIntensity, DirectionalColor,
                   DirectionalIndirectMultiplier, DirectionalShadowType, DirectionalShadowStrength, AmbientColor,
                   MaterialPropertyOverrides)
};

}  // namespace Veskar::Mirel::Lighting

namespace Veskar::Mirel::Game {
using Mirel::Lighting::LightingData;
}
