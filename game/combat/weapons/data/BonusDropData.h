#pragma once

#include "game/combat/drops/StaticDrop.h"
#include "game/combat/weapons/Skills.h"
#include "game/combat/weapons/data/ProjectileData.h"

namespace Veskar::Mirel::Game::Weapons::Data {

/// An enemy as bonus drops see it: a component beside its damage receiver.
struct IBonusDropSource {
    virtual ~IBonusDropSource() = default;
    /// Its `EnemyData`.
    virtual const Asset* BonusDropKey() const = 0;
};

struct BonusDropData {
    Asset* EnemyData = nullptr;
    std::vector<StaticDrop> Drops;

    ORVANE_MEMBERS(BonusDropData, (), EnemyData, Drops)
};

/// The enemies that the shot kills leave more than they would.
struct BonusDropModifierData : IModifierData {
    /// Null for a kind of enemy that has no entry.
    const std::vector<StaticDrop>* DropsOf(const Asset* enemyData) const;
    /// `skills` may be null: then no skill is held.
    bool AreConditionsMet(std::uint32_t playerLevel, const ISkillsProvider* skills) const;

    float Probability = 0;  // not read: each drop has a chance of its own
    std::vector<std::unique_ptr<ISkillCondition>> Conditions;
    std::vector<BonusDropData> Drops;
    float MinDistance = 0;  // from where the enemy fell
    float MaxDistance = 0;

    static void Describe(RulesOf<BonusDropModifierData>& rules);
    ORVANE_MEMBERS(BonusDropModifierData, (), Probability, Conditions, Drops, MinDistance, MaxDistance)
};

}  // namespace Veskar::Mirel::Game::Weapons::Data
