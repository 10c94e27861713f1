#pragma once

// A horde does not fit in the processor's nearer caches, and a loop that waits for each member in turn spends most of
// its time waiting. So such loops ask for memory a few turns early. Asking is only a hint: any address will do.

#include <cstddef>
#include <cstdint>

#include "engine/base/Orvane.h"

namespace Orvane {

inline constexpr std::size_t CacheLineSize = 64;

/// Asks for the cache line that holds `start`, and those that follow it.
template <std::size_t Lines = 1>
[[gnu::always_inline]] inline void Prefetch(const void* start) {
    const auto address = reinterpret_cast<std::uintptr_t>(start);
    for (std::size_t line = 0; line < Lines; ++line)
        __builtin_prefetch(reinterpret_cast<const void*>(address + line * CacheLineSize));
}

}  // namespace Orvane
