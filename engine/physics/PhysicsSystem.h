#pragma once

// Joins the components to the simulation in `core`, which knows nothing of scenes. The world drives it; the game
// speaks to the components and to Physics.h instead. Once its lists have had their size, a step allocates nothing.

#include "engine/base/Global.h"
#include "engine/physics/ContactTeller.h"
#include "engine/physics/core/Solver.h"

namespace Orvane {

class SmoothedMotion;

class PhysicsSystem : public Referable {
public:
    PhysicsSystem();

    /// Once a frame, around its steps, however few.
    void BeforeSteps();
    void AfterSteps();
    /// After the step callbacks: the simulation, then the contacts.
    void Step();

    // For the components.
    void SetSimulated(Body& body, bool isSimulated);
    void SetSmoothed(SmoothedMotion& motion, bool isSmoothed);
    ColliderRoll& Colliders() { return _colliders; }
    Solver& GetSolver() { return _solver; }

    Vector3 Gravity{0, -9.81f, 0};

private:
    void Accelerate(Body& body) const;
    void PlanMotions();
    void MoveObjects();

    ColliderRoll _colliders;
    ContactTeller _contacts{_colliders};
    Solver _solver{_colliders.GetSpace()};
    std::vector<Body*> _bodies;  // in play and not kinematic
    std::vector<Motion> _motions;
    std::vector<Body*> _bodiesWithMoreToDo;  // those that spin or have no shape
    std::vector<SmoothedMotion*> _smoothed;
};

inline PhysicsSystem& ThePhysics() {
    return Global<PhysicsSystem>();
}

}  // namespace Orvane
