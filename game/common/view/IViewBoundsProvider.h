#pragma once

#include "engine/base/Bounds.h"
#include "game/common/view/Walls.h"

namespace Veskar::Mirel::Game::View {

struct IViewBoundsProvider {
    virtual ~IViewBoundsProvider() = default;

    /// Enemies outside it are culled.
    virtual const Bounds& EnemiesPersistenceBounds() const = 0;
    /// The ground that is on screen. In a closed arena it ends at the walls.
    virtual const Bounds& CameraBounds() const = 0;
    /// The same, but with the sides of the corridor in an arena that is one.
    virtual Bounds GetViewBounds() const = 0;
    /// How much the camera shows, be there a wall in view or not.
    virtual Vector3 CameraSize() const { return CameraBounds().Size(); }
    virtual Walls GetWalls() const { return {}; }
};

struct ICullingProvider {
    virtual ~ICullingProvider() = default;

    virtual bool ShouldBeCulled(Vector3 point) const = 0;
    /// The same for an enemy that has yet to arrive: it may be born farther out, and waits there.
    virtual bool IsOutOfReach(Vector3 point) const { return ShouldBeCulled(point); }
};

}  // namespace Veskar::Mirel::Game::View

namespace Veskar::Mirel::Game {
using View::ICullingProvider;
using View::IViewBoundsProvider;
}  // namespace Veskar::Mirel::Game
