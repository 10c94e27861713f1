#pragma once

// Contacts are told in a step, after the simulation, never inside the call that shows or moves something. A pair is
// told when one of its colliders is a trigger, one has a body or is a mover, and their layers meet.
//
// "Entered" and "left" come once a pair, to the listeners of both objects, disabled components included; in each round
// all that left come first. A pair of which one side was hidden before its turn is not told at all: a shot for one hit
// that meets two enemies hits one. Hiding, destroying or switching off a collider ends its contacts: whoever stayed
// in view is told "left" in the next round, at the latest just before the object goes. Shown again, it enters anew.

#include "engine/base/Orvane.h"

namespace Orvane {

class Collider;

/// For components.
struct IContactListener {
    virtual void OnContactEntered(Collider& other) = 0;
    /// `other` may be hidden or destroyed by now; its layer and components can still be read.
    virtual void OnContactLeft(Collider& /*other*/) {}

protected:
    ~IContactListener() = default;
};

}  // namespace Orvane
