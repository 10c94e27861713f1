#pragma once

// How much of each kind is loaded. Every count walks all that there is, so none belongs into a frame of play.

#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/base/Casts.h"

namespace Veskar::MemoryGraphing {

template <class KindOfAsset>
auto CountLoaded() {
    return std::ranges::count_if(Assets::Loaded(), [](Asset* asset) { return As<KindOfAsset>(asset) != nullptr; });
}

/// Inactive ones and those of templates included.
struct ObjectCount {
    static ObjectCount Measure();

    int Objects = 0;
    int Components = 0;
};

}  // namespace Veskar::MemoryGraphing
