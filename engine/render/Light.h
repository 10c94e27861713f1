#pragma once

#include "engine/reflect/Members.h"
#include "engine/render/figures/Lighting.h"
#include "engine/scene/Component.h"

namespace Orvane {

enum class ShadowKind { None, Hard, Soft };
ORVANE_ENUM(ShadowKind, None, Hard, Soft)

/// The one directional light; it shines along its object's forward axis. `Lighting` tells what becomes of it.
/// Sprites of figures are drawn anew whenever it changes, so it is set once for a scene and not animated.
class Light : public Component {
public:
    Orvane::Colour Colour = Lighting{}.LightColour;
    float Intensity = 1;
    ShadowKind Shadows = ShadowKind::Hard;  ///< both kinds are flat ellipses
    float ShadowStrength = 1;

    /// It holds until it is set again, across scenes too.
    static Orvane::Colour Ambient();
    static void SetAmbient(Orvane::Colour colour);

    void OnPlayChanged(bool isInPlay) override;

    ORVANE_MEMBERS(Light, (), Colour, Intensity, Shadows, ShadowStrength)
};

}  // namespace Orvane
