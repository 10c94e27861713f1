/*
 * Replaces the global `new` and `delete` of the whole program, so that each successful allocation
 * raises a count of its own thread. `AllocationCounter` reports how far the total has moved during
 * its life. The total also takes in the regions of the block pools.
 */
#include "benchmarks/Allocations.h"

#include <algorithm>
#include <cstdlib>
#include <new>

#include "engine/base/BlockPoolUse.h"

namespace Orvane {
namespace {

thread_local std::uint64_t g_allocations = 0;

void* Counted(void* block) {
    if (!block) throw std::bad_alloc();
    ++g_allocations;
    return block;
}

}  // namespace

AllocationCounter::~AllocationCounter() {
    // Read before the counter's entry is made, since that insertion may itself call `new`.
    const auto count = static_cast<double>(Count());
    _state.counters["allocations"] = {count, benchmark::Counter::kAvgIterations};
}

std::uint64_t AllocationCounter::Total() {
    return g_allocations + BlockPoolUse::Measure().Regions;
}

}  // namespace Orvane

// The library's other forms of `new` and `delete` end in these.

void* operator new(std::size_t size) {
    // `malloc(0)` may return null, which `Counted` would take for a lack of memory; hence at least
    // one byte.
    return Orvane::Counted(std::malloc(std::max<std::size_t>(size, 1)));
}

void* operator new(std::size_t size, std::align_val_t alignment) {
    const auto granule = static_cast<std::size_t>(alignment);
    // Rounds up to a multiple of the alignment, as `aligned_alloc` wants, and never to zero: 40
    // bytes at 32 become 64, 0 become 32, and 64 become 96.
    return Orvane::Counted(std::aligned_alloc(granule, (size / granule + 1) * granule));
}

void operator delete(void* block) noexcept {
    std::free(block);
}

void operator delete(void* block, std::align_val_t) noexcept {
    std::free(block);
}
