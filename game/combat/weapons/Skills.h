#pragma once

// All that weapons know of the skills which the hero gains in a run.

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/reflect/Members.h"

namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game {

/// `Global<SkillSignals>()`: skills raise them, weapons and their shots listen.
struct SkillSignals {
    /// Just before the upgrade's modifiers apply.
    Event<const Weapon::WeaponData*> OnWeaponUpgraded;
    Event<> OnUltimateSpinnerUpdate;
};

struct ISkillsProvider {
    virtual ~ISkillsProvider() = default;
    /// None for a skill that the run does not hold.
    virtual std::optional<int> StarLevelOf(std::string_view skillId) const = 0;
};

struct ISkillCondition {
    virtual ~ISkillCondition() = default;
    /// A condition that cannot be judged by these two alone forbids the drop. `skills` may be null.
    virtual bool AllowsBonusDrop(std::uint32_t /*playerLevel*/, const ISkillsProvider* /*skills*/) const {
        return false;
    }
};

struct MinPlayerLevelCondition : ISkillCondition {
    bool IsConditionMet(std::uint32_t level) const { return std::int64_t{level} >= MinLevel; }
    bool AllowsBonusDrop(std::uint32_t level, const ISkillsProvider*) const override { return IsConditionMet(level); }

    int MinLevel = 0;

    ORVANE_MEMBERS(MinPlayerLevelCondition, (), MinLevel)
};

struct MaxPlayerLevelCondition : ISkillCondition {
    bool IsConditionMet(std::uint32_t level) const { return std::int64_t{level} <= MaxLevel; }
    bool AllowsBonusDrop(std::uint32_t level, const ISkillsProvider*) const override { return IsConditionMet(level); }

    int MaxLevel = 0;

    ORVANE_MEMBERS(MaxPlayerLevelCondition, (), MaxLevel)
};

}  // namespace Veskar::Mirel::Game
