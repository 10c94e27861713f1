#pragma once

#include <cstdint>

#include "engine/assets/Asset.h"
#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game {

/// The total of experience at which each level is reached: base + limiter x level + augumentation x level^exponential.
/// It must rise with every level.
class ExperienceFormulaData : public Asset {
public:
    static constexpr const char* ResourcePath = "Variables/ExperienceFormulaData";

    /// 0 for level 0. Beyond the formula's last level, each costs as much as that one did.
    float GetRequiredExperience(std::uint32_t level) const;
    /// The bare formula.
    float ExperienceForRequiredForLevel(std::uint32_t level) const { return Formula(static_cast<float>(level)); }

private:
    float Formula(float level) const;

    float _base = 0;
    float _limiter = 0;
    float _augumentation = 0;
    float _exponential = 0;
    float _maxFormulaLevel = 0;

    ORVANE_MEMBERS(ExperienceFormulaData, (Asset), _base, _limiter, _augumentation, _exponential, _maxFormulaLevel)
};

}  // namespace Veskar::Mirel::Game
