/*
 * Judges a skill requirement by the star count that the provider reports.
 */
#include "game/arena/skills/SkillConditions.h"

#include "game/arena/skills/SkillData.h"

namespace Veskar::Mirel::Game {

bool UnlockedSkillCondition::IsConditionMet(const ISkillsProvider& skills) const {
    const std::optional<int> stars = RequiredSkill ? skills.StarLevelOf(RequiredSkill->Id()) : std::nullopt;
    if (!stars) return false;
    // With the maximum required, `RequiredSkillLevel` is ignored.
    return RequireMaxLevel ? *stars == RequiredSkill->GetMaxStarsLevel() : *stars >= RequiredSkillLevel;
}

}  // namespace Veskar::Mirel::Game
