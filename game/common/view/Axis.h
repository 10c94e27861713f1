#pragma once

#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game {

/// The direction of the screen along which a camera or a box does not follow the hero: `X` is across, `Y` up and down.
enum class Axis { None = 0, X = 1, Y = 4 };
ORVANE_ENUM(Axis, None, X, Y)

}  // namespace Veskar::Mirel::Game
