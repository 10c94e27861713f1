#include "engine/physics/core/CellGrid.h"

#include <numeric>

namespace Orvane {
namespace {

constexpr float k_smallestCell = 0.25f;
constexpr std::uint32_t k_leastRoom = 256;
constexpr std::uint32_t k_mostForOneCell = 8;  // so few are quicker to walk than to look up

}  // namespace

void CellGrid::Prepare(std::uint32_t count, float cellSize) {
    std::uint32_t side = 1;
    while (count > k_mostForOneCell && side * side < count + count / 2) side *= 2;

    _cellsPerMetre = 1 / std::max(k_smallestCell, cellSize);
    _lastLine = side - 1;
    // With room to spare: a number that hovers about one size must not allocate whenever it sets a new record.
    if (side * side >= _starts.capacity()) _starts.reserve(std::max(k_leastRoom, 4 * side * side) + 1);
    if (count > _cellOf.capacity()) _cellOf.reserve(std::max(k_leastRoom, 2 * count));
    _starts.assign(side * side + 1, 0);
    _cellOf.resize(count);
}

void CellGrid::SumCounts() {
    std::partial_sum(_starts.begin(), _starts.end(), _starts.begin());
}

}  // namespace Orvane
