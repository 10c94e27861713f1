#pragma once

// The collider of a character that is steered by hand. It goes where it is told, slides along what is solid, and sets
// off triggers without needing a body. It wades through bodies that are triggers, and stops no body.

#include "engine/base/Event.h"
#include "engine/physics/Collider.h"

namespace Orvane {

struct MoverTouch {
    Collider* Other = nullptr;
    int Layer = 0;   // of the other
    Vector3 Normal;  // away from the other, of length 1
    Vector3 Point;
};

class CapsuleMover : public CapsuleCollider {
public:
    /// Moves the object at once, and returns how far it got. A level move stays level. Out of play it does nothing.
    Vector3 Move(Vector3 way);

    /// Raised inside `Move`, once for each solid collider that it ran into.
    Event<const MoverTouch&> OnTouch;

private:
    ORVANE_MEMBERS(CapsuleMover, (CapsuleCollider))
};

}  // namespace Orvane
