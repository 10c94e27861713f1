#pragma once

// Remembers which pairs are in contact, and turns each step's overlaps into those that began and those that ended.
// All lists are in the order of the ids.

#include "engine/physics/core/Space.h"

namespace Orvane {

class ContactBook {
public:
    /// `overlapping` holds each pair once, the lower id first; it is used as scratch space.
    void Update(std::vector<ShapePair>& overlapping, std::vector<ShapePair>& entered, std::vector<ShapePair>& left);

    /// Strikes out a pair that has entered, so that it never leaves.
    void Forget(ShapePair pair);

    /// Ends the contacts for which `hasEnded(pair)` holds ahead of the next update.
    template <class HasEnded>
    void EndEarly(HasEnded hasEnded, std::vector<ShapePair>& left) {
        left.clear();
        for (Contact& contact : _contacts) {
            if (contact.IsForgotten || !hasEnded(contact.Pair)) continue;
            contact.IsForgotten = true;
            left.push_back(contact.Pair);
        }
    }

private:
    struct Contact {
        ShapePair Pair;
        bool IsForgotten = false;
    };

    void Sort(std::vector<ShapePair>& pairs);

    std::vector<Contact> _contacts;
    std::vector<ShapePair> _scratch;
};

}  // namespace Orvane
