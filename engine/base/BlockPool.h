#pragma once

#include <cstddef>

#include "engine/base/Orvane.h"

namespace Orvane {

/// Classes that derive from this take their memory from blocks kept by size. Things of one kind then lie side by
/// side, and making one where another has gone allocates nothing. Main thread only.
struct FromBlockPool {
    static void* operator new(std::size_t size);
    static void operator delete(void* block, std::size_t size);
};

}  // namespace Orvane
