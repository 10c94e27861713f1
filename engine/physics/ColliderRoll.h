#pragma once

// Keeps a shape in the space for every collider in play. Showing or changing a collider only makes a note, which is
// acted on before the next step or query; moves are found by the stamps of the transforms.
//
// Each time a collider comes into play it gets a new id, and the old one stays retired until its contacts have been
// told as ended. So a pooled object never inherits a contact from its earlier life.

#include "engine/physics/Collider.h"
#include "engine/physics/core/Space.h"

namespace Orvane {

class ColliderRoll {
public:
    void NoteChange(Collider& collider);
    /// For all colliders on the object and below it.
    void NoteChangeBelow(const SceneObject& object);
    void Retire(Collider& collider);

    void ApplyChanges();
    /// Applies the changes and brings every shape to where its object is.
    void FollowAll();
    /// The same for one collider in play.
    ShapeId BringUpToDate(Collider& collider);
    /// Objects lie scattered, so a loop over many asks for their memory a few turns early.
    void PrefetchObjectOf(ShapeId id) const {
        if (const Transform* pose = _entries[id].Pose) pose->Prefetch();
    }
    /// Moves an object as far as the simulation has moved its shape.
    void MoveObjectOf(ShapeId id, Vector3 way) {
        Entry& entry = _entries[id];
        entry.Pose->Move(way);
        entry.Stamp = Transform::LatestChangeStamp();
    }
    /// After that: the further colliders of those bodies.
    void FollowPassengers();

    /// By id: the simulated body whose shape that is, or null. Good after `ApplyChanges`.
    std::span<Body* const> LedBodies() const { return _ledBodies; }

    /// In the order of their retirement.
    std::span<const ShapeId> Retired() const { return _retired; }
    /// Lets the ids of the first so many be used again.
    void ReleaseRetired(std::size_t count);

    /// Retired ones answer too, unless the collider is gone.
    Collider* ColliderOf(ShapeId id) const { return _owners[id].Thing.Get(); }
    bool IsRetired(ShapeId id) const { return _owners[id].Is != State::InPlay; }
    bool WasRetiredByHiding(ShapeId id) const { return _owners[id].Is == State::Hidden; }
    std::vector<Collider*> AllInPlay();

    Space& GetSpace() { return _space; }

private:
    /// What every step looks at.
    struct Entry {
        Transform* Pose = nullptr;  // null when it is not in play
        std::uint64_t Stamp = 0;
        ColliderForm Form;
        std::uint8_t Layer = 0;
        bool HasOwnDriver = false;  // a body or mover on its own object: then a new parent changes nothing
        bool IsPassenger = false;   // carried along by a simulated body, without being its shape
    };

    enum class State : std::uint8_t { InPlay, SwitchedOff, Hidden };
    struct Owner {
        Ref<Collider> Thing;
        State Is = State::InPlay;
    };

    ShapeId NewId();
    void Follow(ShapeId id);
    void Describe(Collider& collider);
    ShapeRole TakeRole(Collider& collider, Entry& entry);
    bool GiveUpBody(Collider& collider);

    Space _space;
    std::vector<Entry> _entries;  // these three by id
    std::vector<Owner> _owners;
    std::vector<Body*> _ledBodies;
    std::vector<Ref<Collider>> _changed;
    std::vector<ShapeId> _retired, _freeIds, _passengers;
};

}  // namespace Orvane
