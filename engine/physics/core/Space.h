#pragma once

// All shapes that are in play, and who touches whom.
//
// Shapes are kept in groups of one layer, role and size, each with a grid of its own. Groups that cannot meet are never
// compared, and of two that can, the smaller looks into the larger: a hero among ten thousand enemies costs one look,
// and so does a long wall. The order of every answer follows from the calls made so far and from nothing else.

#include <array>

#include "engine/base/Prefetch.h"
#include "engine/physics/core/BoxIndex.h"

namespace Orvane {

enum class Mobility : std::uint8_t {
    Fixed,    // has no body: two of these never meet
    Steered,  // has a body, but goes where it is put
    Walking,  // as steered, but does not stop loose shapes even when it is solid
    Loose,    // moved by the simulation, and stopped by what is solid
};

struct ShapeRole {
    const void* Owner = nullptr;  // shapes that name the same owner never meet
    std::uint8_t Layer = 0;
    bool IsTrigger = false;
    Mobility Moves = Mobility::Fixed;

    bool operator==(const ShapeRole&) const = default;
};

struct ShapePair {
    ShapeId First = NoShape, Second = NoShape;

    bool operator==(const ShapePair&) const = default;
};

class Space {
public:
    static constexpr int LayerCount = 32;

    void SetLayersMeet(int layer, int otherLayer, bool meet);
    bool LayersMeet(int layer, int otherLayer) const { return (MaskMeeting(layer) >> otherLayer) & 1; }
    std::uint32_t MaskMeeting(int layer) const { return ~_neverMeets[layer]; }

    /// Adds a shape or changes its role. The caller chooses the ids, and keeps them small: they are places in an array.
    void Put(ShapeId id, const Shape& shape, const ShapeRole& role);
    void Remove(ShapeId id);

    [[gnu::always_inline]] void Reshape(ShapeId id, const Shape& shape) {
        // Those of a horde turn in every step, which changes nothing for a ball.
        const Shape& before = _shapes[id];
        if (shape.Kind == ShapeKind::Sphere && before.Kind == ShapeKind::Sphere && shape.Radius == before.Radius &&
            SquaredDistance(shape.Centre, before.Centre) == 0)
            return;

        const Member& member = _members[id];
        _shapes[id] = shape;
        if (SizeClassOf(shape) != member.SizeClass) [[unlikely]]
            return Put(id, _shapes[id], ShapeRole(member.Role));
        _groups[member.Group].Boxes.Move(member.Slot, shape.GetBounds());
    }
    /// For a short way, which need not upset the order of the grid.
    void Nudge(ShapeId id, Vector3 way) {
        _shapes[id].Centre += way;
        _groups[_members[id].Group].Boxes.Nudge(_members[id].Slot, _shapes[id].Centre);
    }
    void Shift(ShapeId id, Vector3 way) {
        const Vector3 centre = _shapes[id].Centre + way;
        _shapes[id].Centre = centre;
        _groups[_members[id].Group].Boxes.MoveCentre(_members[id].Slot, centre);
    }

    /// For loops over many shapes. The box of one can only be found once the shape is at hand.
    void PrefetchShape(ShapeId id) const {
        Prefetch(&_shapes[id]);
        Prefetch(&_members[id]);
    }
    void PrefetchBox(ShapeId id) const { Prefetch(&_groups[_members[id].Group].Boxes.Entries()[_members[id].Slot]); }

    const Shape& ShapeOf(ShapeId id) const { return _shapes[id]; }
    const ShapeRole& RoleOf(ShapeId id) const { return _members[id].Role; }

    /// Calls `visit(id)` for the shapes on the layers of `mask` that overlap `shape`. It must leave the space alone.
    template <class Visit>
    void ForEachOverlapping(const Shape& shape, std::uint32_t mask, Visit visit) {
        for (Group& group : _groups) {
            if (!((mask >> group.Role.Layer) & 1)) continue;
            for (const ShapeId id : group.Boxes.FindTouching(shape.GetBounds())) {
                if (Overlap(shape, _shapes[id])) visit(id);
            }
        }
    }

    /// The solid shapes near `box` that stop a shape of this role.
    void FindObstacles(const Bounds& box, const ShapeRole& role, std::vector<ShapeId>& obstacles);
    /// Loose shapes, each first in its pair, with the solid ones that are near enough to stop them.
    void FindLooseNearObstacles(std::vector<ShapePair>& pairs);
    /// The overlapping pairs of which one is a trigger and one is not fixed, the lower id first in each.
    void FindTriggerPairs(std::vector<ShapePair>& pairs);

private:
    struct Group {
        ShapeRole Role;  // without an owner
        std::uint8_t SizeClass = 0;
        BoxIndex Boxes;
    };
    struct Member {
        ShapeRole Role;
        std::uint32_t Slot = 0;
        std::uint16_t Group = 0;
        std::uint8_t SizeClass = 0;
        bool IsPresent = false;
    };

    static std::uint8_t SizeClassOf(const Shape& shape) {
        const float reach = std::max(shape.Reach.x, shape.Reach.z);
        return static_cast<std::uint8_t>((reach > 1.25f) + (reach > 5) + (reach > 20));
    }

    std::uint16_t GroupFor(const ShapeRole& role, std::uint8_t sizeClass);
    bool Stops(const ShapeRole& obstacle, const ShapeRole& moving) const;
    bool ShareOwner(const ShapeRole& role, ShapeId other) const;

    std::array<std::uint32_t, LayerCount> _neverMeets{};
    std::vector<Shape> _shapes;
    std::vector<Member> _members;
    std::vector<Group> _groups;
};

}  // namespace Orvane
