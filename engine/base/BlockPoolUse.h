#pragma once

#include <cstdint>

namespace Orvane {

/// The bytes of the pool behind `FromBlockPool`. They come straight from the system: the heap knows nothing of them.
struct BlockPoolUse {
    int Regions = 0;            ///< how often it has asked for more
    std::int64_t Reserved = 0;  ///< in use or not
    std::int64_t Allocated = 0;

    /// Main thread only.
    static BlockPoolUse Measure();
};

}  // namespace Orvane
