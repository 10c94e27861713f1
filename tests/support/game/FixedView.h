#pragma once

#include "game/common/view/IViewBoundsProvider.h"

namespace Veskar::Mirel::Game {

/// A box of that size around the origin, which stands for all the bounds that a camera would give.
struct FixedView : IViewBoundsProvider {
    explicit FixedView(Vector3 size) : Box(Bounds::FromSize({}, size)) {}

    const Bounds& EnemiesPersistenceBounds() const override { return Box; }
    const Bounds& CameraBounds() const override { return Box; }
    Bounds GetViewBounds() const override { return Box; }
    Walls GetWalls() const override { return Surroundings; }

    Bounds Box;
    Walls Surroundings;
};

}  // namespace Veskar::Mirel::Game
