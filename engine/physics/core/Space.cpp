#include "engine/physics/core/Space.h"

namespace Orvane {
namespace {

/// Calls `visit(inFirst, inSecond)` for the boxes that touch. Within one index that is each pair both ways round.
template <class Visit>
void ForEachTouchingPair(BoxIndex& first, BoxIndex& second, Visit visit) {
    const bool firstLooks = first.Entries().size() <= second.Entries().size();
    BoxIndex& searched = firstLooks ? second : first;
    for (const BoxIndex::Entry& looking : (firstLooks ? first : second).Entries()) {
        for (const ShapeId found : searched.FindTouching(looking.Box)) {
            visit(firstLooks ? looking.Id : found, firstLooks ? found : looking.Id);
        }
    }
}

}  // namespace

void Space::SetLayersMeet(int layer, int otherLayer, bool meet) {
    const auto set = [&](int row, int column) {
        _neverMeets[row] = meet ? _neverMeets[row] & ~(1u << column) : _neverMeets[row] | (1u << column);
    };
    set(layer, otherLayer);
    set(otherLayer, layer);
}

void Space::Put(ShapeId id, const Shape& shape, const ShapeRole& role) {
    if (id >= _members.size()) {
        _members.resize(id + 1);
        _shapes.resize(id + 1);
    }
    Remove(id);
    const std::uint8_t sizeClass = SizeClassOf(shape);
    const std::uint16_t group = GroupFor(role, sizeClass);
    _shapes[id] = shape;
    _members[id] = {role, _groups[group].Boxes.Add(id, shape.GetBounds()), group, sizeClass, true};
}

void Space::Remove(ShapeId id) {
    Member& member = _members[id];
    if (!member.IsPresent) return;
    member.IsPresent = false;
    _members[_groups[member.Group].Boxes.Remove(member.Slot)].Slot = member.Slot;
}

void Space::FindObstacles(const Bounds& box, const ShapeRole& role, std::vector<ShapeId>& obstacles) {
    obstacles.clear();
    for (Group& group : _groups) {
        if (!Stops(group.Role, role)) continue;
        for (const ShapeId id : group.Boxes.FindTouching(box)) {
            if (!ShareOwner(role, id)) obstacles.push_back(id);
        }
    }
}

void Space::FindLooseNearObstacles(std::vector<ShapePair>& pairs) {
    pairs.clear();
    for (Group& loose : _groups) {
        if (loose.Role.Moves != Mobility::Loose) continue;
        for (Group& solid : _groups) {
            if (!Stops(solid.Role, loose.Role)) continue;
            ForEachTouchingPair(loose.Boxes, solid.Boxes, [&](ShapeId id, ShapeId obstacle) {
                if (!ShareOwner(RoleOf(obstacle), id)) pairs.push_back({id, obstacle});
            });
        }
    }
}

void Space::FindTriggerPairs(std::vector<ShapePair>& pairs) {
    pairs.clear();
    for (auto first = _groups.begin(); first != _groups.end(); ++first) {
        for (auto second = first; second != _groups.end(); ++second) {
            const ShapeRole &one = first->Role, &other = second->Role;
            if (!one.IsTrigger && !other.IsTrigger) continue;
            if (one.Moves == Mobility::Fixed && other.Moves == Mobility::Fixed) continue;
            if (!LayersMeet(one.Layer, other.Layer)) continue;

            ForEachTouchingPair(first->Boxes, second->Boxes, [&](ShapeId a, ShapeId b) {
                if (first != second || a < b) pairs.push_back({std::min(a, b), std::max(a, b)});
            });
        }
    }

    // In a loop of its own and without a branch, so that the processor fetches the shapes of many pairs at once.
    std::size_t kept = 0;
    for (const ShapePair pair : pairs) {
        const bool areStrangers = !ShareOwner(RoleOf(pair.First), pair.Second);
        pairs[kept] = pair;
        kept += Overlap(_shapes[pair.First], _shapes[pair.Second]) && areStrangers;
    }
    pairs.resize(kept);
}

std::uint16_t Space::GroupFor(const ShapeRole& role, std::uint8_t sizeClass) {
    auto group = std::find_if(_groups.begin(), _groups.end(), [&](const Group& it) {
        return it.Role.Layer == role.Layer && it.Role.IsTrigger == role.IsTrigger && it.Role.Moves == role.Moves &&
               it.SizeClass == sizeClass;
    });
    if (group == _groups.end()) {
        group = _groups.insert(group, {{nullptr, role.Layer, role.IsTrigger, role.Moves}, sizeClass});
    }
    return static_cast<std::uint16_t>(group - _groups.begin());
}

bool Space::Stops(const ShapeRole& obstacle, const ShapeRole& moving) const {
    if (obstacle.IsTrigger || !LayersMeet(obstacle.Layer, moving.Layer)) return false;
    return moving.Moves != Mobility::Loose || obstacle.Moves == Mobility::Fixed || obstacle.Moves == Mobility::Steered;
}

bool Space::ShareOwner(const ShapeRole& role, ShapeId other) const {
    return role.Owner && role.Owner == RoleOf(other).Owner;
}

}  // namespace Orvane
