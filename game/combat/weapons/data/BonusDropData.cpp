#include "game/combat/weapons/data/BonusDropData.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/reflect/TypeOf.h"

namespace Veskar::Mirel::Game::Weapons::Data {

const std::vector<StaticDrop>* BonusDropModifierData::DropsOf(const Asset* enemyData) const {
    const auto entry = std::ranges::find(Drops, enemyData, &BonusDropData::EnemyData);
    return enemyData && entry != Drops.end() ? &entry->Drops : nullptr;
}

bool BonusDropModifierData::AreConditionsMet(std::uint32_t playerLevel, const ISkillsProvider* skills) const {
    return std::ranges::all_of(Conditions, [&](const auto& condition) {
        return condition && condition->AllowsBonusDrop(playerLevel, skills);
    });
}

void BonusDropModifierData::Describe(RulesOf<BonusDropModifierData>& rules) {
    rules.AfterRead([](const BonusDropModifierData& modifier) {
        for (const BonusDropData& entry : modifier.Drops)
            if (entry.EnemyData && modifier.DropsOf(entry.EnemyData) != &entry.Drops)
                Log::Error("Bonus drops name an enemy twice, and only the first counts: " + entry.EnemyData->Name());
    });
}

}  // namespace Veskar::Mirel::Game::Weapons::Data
