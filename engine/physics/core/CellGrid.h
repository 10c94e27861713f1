#pragma once

// Square cells over the ground, for finding what is near. The grid holds no items: it tells its user in which order
// to store them, so that each row of cells is one run of the user's arrays.
//
// The world has no edge, so the grid repeats like wallpaper. Its size follows the number of items, not the area they
// are spread over, and a run may hold items from far away, which the user's own distance test rejects.

#include <algorithm>
#include <cstdint>
#include <vector>

#include "engine/base/Vector.h"

namespace Orvane {

class CellGrid {
public:
    /// Sorting up to so many then allocates nothing.
    void Reserve(std::size_t count);

    /// A counting sort. `positionOf(item)` gives a `Vector2`; `store(item, place)` is called once for each item.
    template <class PositionOf, class Store>
    void Sort(std::uint32_t count, float cellSize, PositionOf positionOf, Store store) {
        Prepare(count, cellSize);
        for (std::uint32_t item = 0; item < count; ++item) {
            const Vector2 position = positionOf(item);
            _cellOf[item] = (LineOf(position.y) & _lastLine) * (_lastLine + 1) + (LineOf(position.x) & _lastLine);
            ++_starts[_cellOf[item]];
        }
        SumCounts();
        for (std::uint32_t item = count; item-- > 0;) store(item, --_starts[_cellOf[item]]);
    }

    /// Calls `visit(begin, end)` for runs of places that together hold every item within `reach` of `centre`, once.
    template <class Visit>
    [[gnu::always_inline]] void ForEachRun(Vector2 centre, Vector2 reach, Visit visit) const {
        const std::uint32_t side = _lastLine + 1;
        const std::uint32_t left = LineOf(centre.x - reach.x), bottom = LineOf(centre.y - reach.y);
        const std::uint32_t columns = std::min(LineOf(centre.x + reach.x) - left, _lastLine) + 1;
        const std::uint32_t rows = std::min(LineOf(centre.y + reach.y) - bottom, _lastLine) + 1;
        // Twice round when the columns run over the edge of the grid.
        for (std::uint32_t first = left & _lastLine, end = first + columns;; first = 0, end -= side) {
            for (std::uint32_t row = bottom; row < bottom + rows; ++row) {
                const std::uint32_t* starts = &_starts[(row & _lastLine) * side];
                visit(starts[first], starts[std::min(end, side)]);
            }
            if (end <= side) return;
        }
    }

private:
    /// The row or column, before it is wrapped. What lies absurdly far out, or is no number, shares the outermost.
    std::uint32_t LineOf(float coordinate) const {
        constexpr float k_middle = 1 << 18;
        const float line = std::min(std::max(0.f, coordinate * _cellsPerMetre + k_middle), 2 * k_middle);
        return static_cast<std::uint32_t>(static_cast<int>(line));
    }

    void Prepare(std::uint32_t count, float cellSize);
    void SumCounts();

    float _cellsPerMetre = 1;
    std::uint32_t _lastLine = 0;               // the side is a power of two, so this is also its mask
    std::vector<std::uint32_t> _starts{0, 0};  // the first place of each cell, then the number of items
    std::vector<std::uint32_t> _cellOf;
};

}  // namespace Orvane
