#include "engine/physics/core/CellGrid.h"

#include <numeric>

namespace Orvane {
namespace {

constexpr float k_smallestCell = 0.25f;
constexpr std::uint32_t k_mostForOneCell = 8;  // so few are quicker to walk than to look up

}  // namespace

void CellGrid::Prepare(std::uint32_t count, float cellSize) {
    std::uint32_t side = 1;
    while (count > k_mostForOneCell && side * side < count + count / 2) side *= 2;

    _cellsPerMetre = 1 / std::max(k_smallestCell, cellSize);
    _lastLine = side - 1;
    _starts.assign(side * side + 1, 0);
    _cellOf.resize(count);
}

void CellGrid::SumCounts() {
    std::partial_sum(_starts.begin(), _starts.end(), _starts.begin());
}

}  // namespace Orvane
