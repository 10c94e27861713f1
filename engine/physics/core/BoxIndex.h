#pragma once

// Boxes of like size, and the question which of them touch another box. Changes are cheap: the boxes are sorted into
// their grid only when somebody asks after one has moved, so an index of things at rest costs nothing.

#include <span>

#include "engine/physics/core/CellGrid.h"
#include "engine/physics/core/Shape.h"

namespace Orvane {

class BoxIndex {
public:
    struct Entry {
        Bounds Box;
        ShapeId Id = NoShape;
        std::uint32_t Place = 0;  // of its copy among the sorted entries
    };

    /// Returns the slot by which the box is known.
    std::uint32_t Add(ShapeId id, const Bounds& box);
    /// The last entry takes over the slot; returns whose that is.
    ShapeId Remove(std::uint32_t slot);
    void Move(std::uint32_t slot, const Bounds& box) {
        _entries[slot].Box = box;
        _needsSorting = true;
    }

    std::span<const Entry> Entries() const { return _entries; }

    /// Calls `visit(id)`, which must leave the index alone.
    template <class Visit>
    void ForEachTouching(const Bounds& box, Visit visit) {
        if (_needsSorting) Sort();
        const auto visitRun = [&](std::uint32_t begin, std::uint32_t end) {
            for (const Entry& entry : std::span(_sorted.data() + begin, end - begin)) {
                if (Touch(entry.Box, box)) visit(entry.Id);
            }
        };
        if (Touch(_whole, box)) _grid.ForEachRun(box.Centre.XZ(), box.Extents.XZ() + _largestExtents, visitRun);
        visitRun(_countInGrid, static_cast<std::uint32_t>(_sorted.size()));
    }

private:
    static bool Touch(const Bounds& a, const Bounds& b) {
        const Vector3 gap = Abs(a.Centre - b.Centre) - (a.Extents + b.Extents);
        return int{gap.x <= 0} & int{gap.y <= 0} & int{gap.z <= 0};  // one branch is mispredicted less than three
    }

    void Sort();

    std::vector<Entry> _entries;
    std::vector<Entry> _sorted;  // those in the grid, then the few that came since
    std::uint32_t _countInGrid = 0;
    bool _needsSorting = true;
    CellGrid _grid;
    Vector2 _largestExtents;
    Bounds _whole;  // around those in the grid
};

}  // namespace Orvane
