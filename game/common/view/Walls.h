#pragma once

// The outer walls of an arena: none in an endless one, one pair beside a corridor, two around a closed field.

#include <limits>

#include "engine/base/Bounds.h"
#include "game/common/view/Axis.h"

namespace Veskar::Mirel::Game::View {

class Walls {
public:
    constexpr Walls() = default;  // none
    /// Along an axis on which the field has no length there is no wall. Its height does not count.
    explicit constexpr Walls(const Bounds& field) {
        for (const auto axis : {&Vector3::x, &Vector3::z}) {
            if (field.Extents.*axis <= 0) continue;
            _inside.Centre.*axis = field.Centre.*axis;
            _inside.Extents.*axis = field.Extents.*axis;
        }
    }

    /// All the room between them, without end where there is no wall.
    constexpr const Bounds& Inside() const { return _inside; }
    /// The axis across a corridor. None in a field, and without walls.
    constexpr Axis Corridor() const {
        const bool hasSides = _inside.Extents.x < k_endless, hasEnds = _inside.Extents.z < k_endless;
        return hasSides == hasEnds ? Axis::None : hasSides ? Axis::X : Axis::Y;
    }

    constexpr bool Contains(Vector3 point) const { return _inside.Contains(point); }
    /// The nearest point that is at least `margin` metres away from them.
    constexpr Vector3 Keep(Vector3 point, float margin = 0) const {
        return Bounds{_inside.Centre, Max(_inside.Extents - Vector3::One() * margin, {})}.ClosestPoint(point);
    }

private:
    static constexpr float k_endless = std::numeric_limits<float>::infinity();

    Bounds _inside{{}, Vector3::One() * k_endless};
};

}  // namespace Veskar::Mirel::Game::View

namespace Veskar::Mirel::Game {
using View::Walls;
}
