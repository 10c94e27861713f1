#include "game/combat/setup/PoolPlan.h"

#include "engine/base/Casts.h"
#include "game/combat/enemies/data/EnemyData.h"
#include "game/combat/feedback/DamageIndicatorData.h"
#include "game/combat/setup/ForEachPresent.h"
#include "game/combat/weapons/data/BonusDropData.h"
#include "game/combat/weapons/data/ModifierData.h"
#include "game/common/effects/Vfx.h"

namespace Veskar::Mirel::Game {

void PoolPlan::AddShot(IProjectileData& shot, const PoolBehaviour& behaviour) {
    AddShotAndReleased(shot, behaviour);
    AddBonusDrops(shot);
}

void PoolPlan::AddShotAndReleased(IProjectileData& shot, const PoolBehaviour& behaviour) {
    if (!Add(&shot, behaviour)) return;
    for (const auto& modifier : shot.Modifiers)
        if (auto* carrier = As<Weapons::Data::SubProjectileModifierData>(modifier))
            for (auto& released : carrier->SubProjectiles) AddShotAndReleased(released.Projectile, ForShots);
}

void PoolPlan::AddBonusDrops(const IProjectileData& shot) {
    for (const auto& modifier : shot.Modifiers) {
        if (auto* carrier = As<Weapons::Data::SubProjectileModifierData>(modifier))
            for (const auto& released : carrier->SubProjectiles) AddBonusDrops(released.Projectile);
        if (auto* bonus = As<Weapons::Data::BonusDropModifierData>(modifier))
            for (const auto& ofEnemy : bonus->Drops)
                ForEachPresent(
                    ofEnemy.Drops, &StaticDrop::Drop, [&](DropData& drop) { AddDrop(drop, ForDrops); },
                    "Element at index: {0} is null for a weapon's bonus drops");
    }
}

void PoolPlan::AddEnemy(EnemyData& enemy, const PoolBehaviour& behaviour) {
    if (GetPoolBehaviour(&enemy)) return;
    Add(enemy.HitVfxData, ForEffects);
    Add(enemy.DeathVfxData, ForEffects);
    Add(&enemy, behaviour);

    const auto addShots = [this](const auto& weapons) {
        for (const WeaponEquipData& weapon : weapons)
            if (weapon.WeaponData) AddShot(*weapon.WeaponData, ForShots);
    };
    if (auto* ranged = As<Enemies::Data::Damage::RangeDamageData>(enemy.DamageData.get())) addShots(ranged->Weapons);
    for (const auto& state : enemy.States)
        if (auto* attack = As<Enemies::FSM::Data::EnemyRangeAttackStateData>(state.get())) addShots(attack->Weapons);
}

void PoolPlan::AddDrop(DropData& drop, const PoolBehaviour& behaviour) {
    if (!Add(&drop, behaviour)) return;
    if (auto* crate = As<Drops::Data::BreakableDropData>(&drop))
        ForEachPresent(
            crate->Drops, &Drops::Data::CollectWithChanceData::CollectData,
            [&](DropData& content) { AddDrop(content, ForDrops); },
            "Breakable nested drop at index: {0} is null for a {1}, Drops", crate->Name());
}

void PoolPlan::AddNumbers(DamageIndicatorData& numbers, const PoolBehaviour& behaviour) {
    Add(&numbers.DefaultIndicator, behaviour);
    for (auto& [category, style] : numbers.AdvantageIndicators) Add(&style, behaviour);
}

bool PoolPlan::Add(IPoolData* data, const PoolBehaviour& behaviour) {
    if (!data || GetPoolBehaviour(data)) return false;
    Behaviours[data] = behaviour;
    return true;
}

}  // namespace Veskar::Mirel::Game
