#pragma once

#include <vector>

namespace Orvane {

struct SoundRecipe;

inline constexpr int SampleRate = 44'100;

/// One channel at `SampleRate`. Samples beyond -1..1 are left as they are: the recipe is too loud. Any thread may call.
std::vector<float> Synthesise(const SoundRecipe& recipe);

}  // namespace Orvane
