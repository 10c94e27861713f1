#include "engine/physics/core/CellGrid.h"

#include <numeric>

namespace Orvane {
namespace {

constexpr float k_smallestCell = 0.25f;
constexpr std::uint32_t k_mostForOneCell = 8;  // so few are quicker to walk than to look up

std::uint32_t SideFor(std::size_t count) {
    std::uint32_t side = 1;
    while (count > k_mostForOneCell && side * side < count + count / 2) side *= 2;
    return side;
}

}  // namespace

void CellGrid::Reserve(std::size_t count) {
    const std::uint32_t side = SideFor(count);
    _starts.reserve(side * side + 1);
    _cellOf.reserve(count);
}

void CellGrid::Prepare(std::uint32_t count, float cellSize) {
    const std::uint32_t side = SideFor(count);

    _cellsPerMetre = 1 / std::max(k_smallestCell, cellSize);
    _lastLine = side - 1;
    _starts.assign(side * side + 1, 0);
    _cellOf.resize(count);
}

void CellGrid::SumCounts() {
    std::partial_sum(_starts.begin(), _starts.end(), _starts.begin());
}

}  // namespace Orvane
