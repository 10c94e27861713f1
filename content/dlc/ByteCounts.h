#pragma once

// Sizes come from manifests, which may say anything. None is negative, and no sum or share of them overflows.

#include <algorithm>
#include <cstdint>
#include <limits>

namespace Veskar::Core::DLCService::ByteCounts {

/// A sum that is too large stays at the largest number.
inline std::int64_t Sum(std::int64_t a, std::int64_t b) {
    return a + std::min(b, std::numeric_limits<std::int64_t>::max() - a);
}

/// Rounded down.
inline std::int64_t Share(std::int64_t size, double fraction) {
    if (size <= 0 || !(fraction > 0)) return 0;
    return fraction >= 1 ? size : static_cast<std::int64_t>(static_cast<double>(size) * fraction);
}

}  // namespace Veskar::Core::DLCService::ByteCounts
