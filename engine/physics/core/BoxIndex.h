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
    void MoveCentre(std::uint32_t slot, Vector3 centre) {
        _entries[slot].Box.Centre = centre;
        _needsSorting = true;
    }

    /// Moves a box without a new sort: searches look a little farther instead.
    void Nudge(std::uint32_t slot, Vector3 centre);

    std::span<const Entry> Entries() const { return _entries; }

    /// The answer is good until the next question.
    std::span<const ShapeId> FindTouching(const Bounds& box);

private:
    struct Sorted {
        Bounds Box;
        ShapeId Id = NoShape;
        float Strayed = 0;  // at most this far from where it was sorted in
    };

    void Sort();

    std::vector<Entry> _entries;
    std::vector<Sorted> _sorted;  // those in the grid, then the few that came since
    std::uint32_t _countInGrid = 0;
    bool _needsSorting = true;
    CellGrid _grid;
    Vector2 _largestExtents;
    float _farthestStray = 0;
    std::vector<ShapeId> _found;  // has room for all
    Bounds _whole;                // around those in the grid
};

}  // namespace Orvane
