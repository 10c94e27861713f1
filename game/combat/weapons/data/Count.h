#pragma once

#include "engine/base/Maths.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game {

/// The whole number that a stat stands for. Modifiers that came and went may leave a 3 at 2.9999998.
inline int CountOf(const Stat& stat) {
    constexpr double tolerance = 0.001;
    return ToInt(stat.GetValue() + tolerance);
}

}  // namespace Veskar::Mirel::Game
