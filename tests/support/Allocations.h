#pragma once

// Counts the calls of `new`, which it replaces: so one file of a test program may include it, and no second.

#include <cstdlib>
#include <new>

namespace Orvane {

inline thread_local long g_allocations = 0;

/// The checkers of addresses and threads bring a `new` of their own, and then nothing is counted.
constexpr bool k_countsAllocations = !__has_feature(address_sanitizer) && !__has_feature(thread_sanitizer);

/// Of this thread.
inline long AllocationsSoFar() {
    return g_allocations;
}

}  // namespace Orvane

#if !__has_feature(address_sanitizer) && !__has_feature(thread_sanitizer)

void* operator new(std::size_t size) {
    ++Orvane::g_allocations;
    if (void* block = std::malloc(size ? size : 1)) return block;
    throw std::bad_alloc();
}

void operator delete(void* block) noexcept {
    std::free(block);
}

#endif
