#pragma once

#include "engine/reflect/Members.h"

namespace Orvane {

/// How something flat is turned.
enum class Facing {
    Camera,   ///< upright in the picture
    Heading,  ///< to the camera, with its right pointing where the thing is heading: shots, sparks
    Ground,   ///< lying, with its top towards the thing's forward
};
ORVANE_ENUM(Facing, Camera, Heading, Ground)

}  // namespace Orvane
