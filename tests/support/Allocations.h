#pragma once

// Counts the calls of `new`, which it replaces: so one file of a test program may include it, and no second.

#include <cstdlib>
#include <new>

#include "tests/support/Checkers.h"

namespace Orvane {

inline thread_local long g_allocations = 0;

/// With a checker nothing is counted.
constexpr bool k_countsAllocations = !ORVANE_HAS_CHECKER;

/// Of this thread.
inline long AllocationsSoFar() {
    return g_allocations;
}

}  // namespace Orvane

#if !ORVANE_HAS_CHECKER

void* operator new(std::size_t size) {
    ++Orvane::g_allocations;
    if (void* block = std::malloc(size ? size : 1)) return block;
    throw std::bad_alloc();
}

void operator delete(void* block) noexcept {
    std::free(block);
}

#endif
