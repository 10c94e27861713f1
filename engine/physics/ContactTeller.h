#pragma once

#include "engine/physics/ColliderRoll.h"
#include "engine/physics/core/ContactBook.h"

namespace Orvane {

/// Keeps the promises of ContactListener.h. Listeners may show, hide and destroy whatever they like meanwhile.
class ContactTeller {
public:
    explicit ContactTeller(ColliderRoll& colliders) : _colliders(colliders) {}

    /// One round: who has left since the last, then who has entered.
    void TellChanges();
    /// Ends the contacts of destroyed colliders, which will not live to see the next round.
    void TellOfDestroyed();

private:
    void TellAll(std::span<const ShapePair> pairs, void (ContactTeller::*tell)(ShapePair));
    void Prefetch(std::span<const ShapePair> batch) const;
    void TellEntered(ShapePair pair);
    void TellLeft(ShapePair pair);
    bool IsDestroyed(ShapeId id) const;

    ColliderRoll& _colliders;
    ContactBook _book;
    std::vector<ShapePair> _overlapping, _entered, _left;
};

}  // namespace Orvane
