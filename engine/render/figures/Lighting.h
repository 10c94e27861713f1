#pragma once

// How figures are lit: three flat tones with hard edges. A face turned to the light is mixed towards the light's
// colour, one turned away towards the ambient colour, and all between keeps its own.

#include "engine/base/Colour.h"
#include "engine/base/Vector.h"

namespace Orvane {

struct Lighting {
    static constexpr float LightAbove = 0.8f;  ///< the dot product of normal and light at which each tone begins
    static constexpr float OwnAbove = 0.3f;
    static constexpr float LightShare = 0.46f;  ///< how far the light tone goes towards the light, at strength 1

    static constexpr Colour RimColour = Colour::FromRgb(0x0A2029);
    static constexpr float RimWidth = 0.05f;  ///< metres
    static constexpr Colour ShadowColour = Colour::FromRgb(0x0A252F);
    static constexpr float ShadowShift = 0.14f;  ///< metres to the right

    Vector3 TowardsLight{-0.54f, 0.83f, -0.1f};
    Colour LightColour = Colour::FromRgb(0xFFF6DC);
    float Strength = 1;
    Colour Ambient = Colour::FromRgb(0x2A1E55);
    float ShadowStrength = 1;  ///< opacity of shadows

    /// That of the `Light` in play; without one, the values above.
    static Lighting Current();

    bool operator==(const Lighting&) const = default;
};

}  // namespace Orvane
