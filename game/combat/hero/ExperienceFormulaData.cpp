#include "game/combat/hero/ExperienceFormulaData.h"

#include <cmath>

#include "engine/base/Curves.h"

namespace Veskar::Mirel::Game {

float ExperienceFormulaData::GetRequiredExperience(std::uint32_t level) const {
    if (level == 0) return 0;
    const float levelsBeyond = static_cast<float>(level) - _maxFormulaLevel;
    if (levelsBeyond <= 0) return ExperienceForRequiredForLevel(level);

    const float last = std::trunc(_maxFormulaLevel);
    return Formula(last) + levelsBeyond * (Formula(last) - Formula(last - 1));
}

float ExperienceFormulaData::Formula(float level) const {
    return _base + _limiter * level + _augumentation * Pow(level, _exponential);
}

}  // namespace Veskar::Mirel::Game
