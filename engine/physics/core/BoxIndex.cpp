#include "engine/physics/core/BoxIndex.h"

#include <utility>

#include "engine/base/Prefetch.h"

namespace Orvane {
namespace {

constexpr std::uint32_t k_mostLatecomers = 32;
constexpr std::uint32_t k_boxesAhead = 32;
constexpr std::size_t k_boxesOfASkirmish = 256;
constexpr float k_roundingMargin = 0.01f;
constexpr Bounds k_touchesNothing{{}, {-Infinity, -Infinity, -Infinity}};

bool Touch(const Bounds& a, const Bounds& b) {
    const Vector3 gap = Abs(a.Centre - b.Centre) - (a.Extents + b.Extents);
    return int{gap.x <= 0} & int{gap.y <= 0} & int{gap.z <= 0};
}

}  // namespace

std::uint32_t BoxIndex::Add(ShapeId id, const Bounds& box) {
    _entries.reserve(k_boxesOfASkirmish);
    _entries.push_back({box, id, static_cast<std::uint32_t>(_sorted.size())});
    if (_sorted.size() - _countInGrid >= k_mostLatecomers) _needsSorting = true;
    if (!_needsSorting) _sorted.push_back({box, id});
    return static_cast<std::uint32_t>(_entries.size() - 1);
}

ShapeId BoxIndex::Remove(std::uint32_t slot) {
    if (!_needsSorting) _sorted[_entries[slot].Place].Box = k_touchesNothing;
    const Entry last = _entries.back();
    _entries[slot] = last;
    _entries.pop_back();
    return last.Id;
}

void BoxIndex::Nudge(std::uint32_t slot, Vector3 centre) {
    Entry& entry = _entries[slot];
    const Vector3 way = centre - std::exchange(entry.Box.Centre, centre);
    if (_needsSorting) return;

    Sorted& copy = _sorted[entry.Place];
    copy.Box = entry.Box;
    copy.Strayed += way.Length();
    _farthestStray = std::max(_farthestStray, copy.Strayed);
}

std::span<const ShapeId> BoxIndex::FindTouching(const Bounds& sought) {
    if (_entries.empty()) return {};
    if (_needsSorting) Sort();

    const Bounds box = sought;
    ShapeId* found = _found.data();
    const auto searchRun = [&](std::uint32_t begin, std::uint32_t end) {
        for (const Sorted& candidate : std::span(_sorted.data() + begin, end - begin)) {
            *found = candidate.Id;
            found += Touch(candidate.Box, box);  // a branch here would be guessed wrong half of the time
        }
    };
    if (const Bounds wider = box.Grown(_farthestStray); Touch(_whole, wider)) {
        _grid.ForEachRun(wider.Centre.XZ(), wider.Extents.XZ() + _largestExtents, searchRun);
    }
    searchRun(_countInGrid, static_cast<std::uint32_t>(_sorted.size()));
    return {_found.data(), found};
}

void BoxIndex::Sort() {
    Vector3 largest, lowest = Vector3::One() * Infinity, highest = -lowest;
    for (const Entry& entry : _entries) {  // in this order of arguments, what is no number changes nothing
        largest = Max(entry.Box.Extents, largest);
        lowest = Min(entry.Box.Centre, lowest);
        highest = Max(entry.Box.Centre, highest);
    }
    _largestExtents = largest.XZ();
    _farthestStray = 0;
    _whole = Bounds::FromCorners(lowest - largest, highest + largest).Grown(k_roundingMargin);
    // One stray far out would round the others out of these bounds.
    if (!(_whole.Extents.Length() < 1e4f)) _whole = {{}, Vector3::One() * Infinity};

    _countInGrid = static_cast<std::uint32_t>(_entries.size());
    _sorted.reserve(_entries.capacity() + k_mostLatecomers);
    _sorted.resize(_countInGrid);
    _found.resize(_sorted.capacity());
    _grid.Reserve(_sorted.capacity());
    _grid.Sort(
        _countInGrid, 2 * std::max(largest.x, largest.z),
        [&](std::uint32_t slot) { return _entries[slot].Box.Centre.XZ(); },
        [&](std::uint32_t slot, std::uint32_t place) { _entries[slot].Place = place; });
    for (std::uint32_t slot = 0; slot < _countInGrid; ++slot) {
        if (slot + k_boxesAhead < _countInGrid) Prefetch(&_sorted[_entries[slot + k_boxesAhead].Place]);
        _sorted[_entries[slot].Place] = {_entries[slot].Box, _entries[slot].Id};
    }
    _needsSorting = false;
}

}  // namespace Orvane
