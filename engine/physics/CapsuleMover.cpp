#include "engine/physics/CapsuleMover.h"

#include "engine/physics/PhysicsSystem.h"

namespace Orvane {
namespace {

constexpr std::size_t k_mostTouches = 16;

}  // namespace

Vector3 CapsuleMover::Move(Vector3 way) {
    if (!IsInPlay() || way.SquaredLength() == 0) return {};

    ColliderRoll& colliders = ThePhysics().Colliders();
    Solver& solver = ThePhysics().GetSolver();
    const ShapeId id = colliders.BringUpToDate(*this);
    const Space& space = colliders.GetSpace();
    const Vector3 moved = solver.Slide(space.ShapeOf(id), space.RoleOf(id), way, {1, way.y == 0 ? 0.f : 1.f, 1});
    GetTransform().Move(moved);
    colliders.BringUpToDate(*this);

    // Copied first: a handler may move another mover.
    std::array<MoverTouch, k_mostTouches> touches;
    const std::size_t count = std::min(solver.Touches().size(), touches.size());
    for (std::size_t index = 0; index < count; ++index) {
        const SlideTouch& touch = solver.Touches()[index];
        Collider* other = colliders.ColliderOf(touch.Obstacle);
        touches[index] = {other, other->Layer(), touch.Normal, touch.Point};
    }
    for (const MoverTouch& touch : std::span(touches.data(), count)) OnTouch.Raise(touch);
    return moved;
}

}  // namespace Orvane
