#pragma once

#include <cstdint>

namespace Orvane {

/// Bytes that the graphics driver holds for our textures and drawing surfaces; 0 in a run that draws nothing.
std::int64_t AllocatedGraphicsMemory();

}  // namespace Orvane
