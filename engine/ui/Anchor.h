#pragma once

#include "engine/base/Vector.h"
#include "engine/reflect/Members.h"

namespace Orvane {

enum class Anchor { TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight };
ORVANE_ENUM(Anchor, TopLeft, Top, TopRight, Left, Centre, Right, BottomLeft, Bottom, BottomRight)

/// From (0, 0) at the bottom left to (1, 1) at the top right.
constexpr Vector2 PointOf(Anchor anchor) {
    return {static_cast<int>(anchor) % 3 / 2.f, 1 - static_cast<int>(anchor) / 3 / 2.f};
}

}  // namespace Orvane
