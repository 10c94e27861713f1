#pragma once

// What a shot does besides flying and hurting. Bonus drops have a header of their own.

#include "game/combat/weapons/data/ProjectileData.h"

namespace Veskar::Mirel::Game::Weapons::Data {

/// A patch of ground that hurts for a while. Shots leave them where they hit, and some enemies where they die.
struct AreaOfEffectModifierData {
    std::string PrefabPath;
    std::unique_ptr<IStatValue> Damage;
    DamageCategory* Category = nullptr;
    float Delay = 0;  // seconds between two ticks
    Stat Size;        // the radius
    Vector3 Center;
    Stat Duration;
    bool ForceNotifyHit = false;
    LayerMask Layer;
    bool IsDamageAppliedOnInitialContact = false;
    bool CheckOverlapRemoval = false;  // it gives way to a newer one of its category within `RadiusOverlap`
    float RadiusOverlap = 0;

    static void Describe(RulesOf<AreaOfEffectModifierData>& rules);

    ORVANE_MEMBERS(AreaOfEffectModifierData, (), PrefabPath, Damage, Category, Delay, Size, Center, Duration,
                   ForceNotifyHit, Layer, IsDamageAppliedOnInitialContact, CheckOverlapRemoval, RadiusOverlap)
};

struct AreaOnHitDamageOverTimeModiferData : IModifierData, AreaOfEffectModifierData {
    DamageCategory* DamageCategoryToCheck = nullptr;  // not read

    ORVANE_MEMBERS(AreaOnHitDamageOverTimeModiferData, (AreaOfEffectModifierData), DamageCategoryToCheck)
};

struct CollectablesStayDestroyModifierData : IModifierData {
    Stat Probability;
    float Delay = 0;
    float Duration = 0;

    ORVANE_MEMBERS(CollectablesStayDestroyModifierData, (), Probability, Delay, Duration)
};

/// It bounces off the edges of the view. The two numbers nudge a bounce that is head-on or grazing.
struct EdgeBounceModifierData : IModifierData {
    float XBounceModifier = 0;
    float ZBounceModifier = 0;

    ORVANE_MEMBERS(EdgeBounceModifierData, (), XBounceModifier, ZBounceModifier)
};

struct KnockbackModifierData : IModifierData {
    float Force = 0;
    LayerMask Layer;

    ORVANE_MEMBERS(KnockbackModifierData, (), Force, Layer)
};

struct ShockWaveData {
    DamageCategory* Category = nullptr;
    std::unique_ptr<IStatValue> Damage;
    Stat Delay;
    Stat Scale;
    Vector3 Offset;
    bool PreserveProjectilePath = false;
    Stat MoveSpeed;
    LayerMask Layer;
    float LifeTime = 0;
    std::string PrefabPath;

    static void Describe(RulesOf<ShockWaveData>& rules);

    ORVANE_MEMBERS(ShockWaveData, (), Category, Damage, Delay, Scale, Offset, PreserveProjectilePath, MoveSpeed, Layer,
                   LifeTime, PrefabPath)
};

/// All of them, at every hit.
struct ShockWaveModifierData : IModifierData {
    std::vector<ShockWaveData> ShockWaves;

    ORVANE_MEMBERS(ShockWaveModifierData, (), ShockWaves)
};

/// When a shot releases others, and how many at a time.
struct ISubProjectileBehaviourData {
    virtual ~ISubProjectileBehaviourData() = default;

    Stat Count;

    ORVANE_MEMBERS(ISubProjectileBehaviourData, (), Count)
};

struct SubProjectileBehaviourData : ISubProjectileBehaviourData {
    float Delay = 0;  // seconds

    ORVANE_MEMBERS(SubProjectileBehaviourData, (ISubProjectileBehaviourData), Delay)
};

/// Once, after the delay.
struct SubProjectileSingleBehaviourData : SubProjectileBehaviourData {
    ORVANE_MEMBERS(SubProjectileSingleBehaviourData, (SubProjectileBehaviourData))
};

/// Each time the delay has passed.
struct SubProjectileLoopBehaviourData : SubProjectileBehaviourData {
    ORVANE_MEMBERS(SubProjectileLoopBehaviourData, (SubProjectileBehaviourData))
};

/// At every hit.
struct SubProjectileHitBehaviourData : ISubProjectileBehaviourData {
    ORVANE_MEMBERS(SubProjectileHitBehaviourData, (ISubProjectileBehaviourData))
};

/// At the first kill of a flight.
struct SubProjectileDeathBehaviourData : ISubProjectileBehaviourData {
    ORVANE_MEMBERS(SubProjectileDeathBehaviourData, (ISubProjectileBehaviourData))
};

struct SubProjectileData {
    std::unique_ptr<ISubProjectileBehaviourData> Behaviour;
    Weapon::ProjectileData Projectile;

    ORVANE_MEMBERS(SubProjectileData, (), Behaviour, Projectile)
};

struct SubProjectileModifierData : IModifierData {
    std::vector<SubProjectileData> SubProjectiles;

    ORVANE_MEMBERS(SubProjectileModifierData, (), SubProjectiles)
};

}  // namespace Veskar::Mirel::Game::Weapons::Data
