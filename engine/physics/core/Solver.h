#pragma once

// Moves shapes through a space: a crowd keeps apart, and nothing passes through what is solid. Nothing bounces or
// tumbles.

#include "engine/physics/core/Crowd.h"
#include "engine/physics/core/Space.h"

namespace Orvane {

/// One step of one loose shape.
struct Motion {
    static constexpr float LeastMass = 1e-4f;

    ShapeId Id = NoShape;
    Vector3 Velocity;          // afterwards without the part that ran into something solid
    Vector3 Freedom{1, 1, 1};  // 1 for each axis along which it can move, otherwise 0
    float Mass = 1;
    bool WasStopped = false;  // by something solid
    Vector3 Way;              // the result: how far it has moved
};

/// Where a sliding shape ran into a solid one.
struct SlideTouch {
    ShapeId Obstacle = NoShape;
    Vector3 Normal;  // away from the obstacle
    Vector3 Point;
};

class Solver {
public:
    explicit Solver(Space& space) : _space(space) {}

    void Advance(std::span<Motion> motions, float seconds);

    /// How far a shape gets on its `way`, sliding along what is solid; the space is not changed.
    Vector3 Slide(Shape shape, const ShapeRole& role, Vector3 way, Vector3 freedom);
    /// Of the last slide: each obstacle once, in the order in which they were met.
    std::span<const SlideTouch> Touches() const { return _touches; }

private:
    void Move(Motion& motion);
    void PushOutOfObstacles(std::span<Motion> motions);
    bool LeaveObstacles(Shape& shape, Vector3 freedom);

    Space& _space;
    Crowd _crowd;
    std::vector<Walker> _walkers;
    std::vector<std::uint32_t> _motionOf;  // by shape id
    std::vector<ShapePair> _nearObstacles;
    std::vector<ShapeId> _obstacles;
    std::vector<SlideTouch> _touches;
};

}  // namespace Orvane
