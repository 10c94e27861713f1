#pragma once

// How an enemy without a state sequence hurts.

#include <memory>
#include <vector>

#include "engine/scene/Layers.h"
#include "game/combat/damage/IDamageReceiver.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/common/stats/Stat.h"

namespace Veskar::Mirel::Game::Enemies::Data::Damage {

struct IDamageData {
    virtual ~IDamageData() = default;
};

/// Once at each touch.
struct StaticDamageData : IDamageData {
    /// The trigger that is added to the enemy. Beside a collider of its template it would double every contact.
    enum class PrimitiveType { FromPrefab, Box, Sphere };
    ORVANE_NESTED_ENUM(PrimitiveType, FromPrefab, Box, Sphere)

    DamageCategory* Category = nullptr;
    std::unique_ptr<IStatValue> Damage;
    PrimitiveType ColliderType = PrimitiveType::FromPrefab;
    Vector3 Center;
    Vector3 Size;      // of a box
    float Radius = 1;  // of a sphere
    LayerMask Layer;   // whom it hurts

    ORVANE_MEMBERS(StaticDamageData, (), Category, Damage, ColliderType, Center, Size, Radius, Layer)
};

/// Again and again while the touch lasts.
struct StaticOverTimeDamageData : StaticDamageData {
    float Delay = 0;  // seconds between two ticks
    bool IsDamageAppliedOnInitialContact = false;

    ORVANE_MEMBERS(StaticOverTimeDamageData, (StaticDamageData), Delay, IsDamageAppliedOnInitialContact)
};

/// With weapons, and not by touch.
struct RangeDamageData : IDamageData {
    std::vector<WeaponEquipData> Weapons;
    bool OverrideInteractionLayerMask = false;  // not read
    LayerMask OverrideLayerMask;                // not read

    ORVANE_MEMBERS(RangeDamageData, (), Weapons, OverrideInteractionLayerMask, OverrideLayerMask)
};

}  // namespace Veskar::Mirel::Game::Enemies::Data::Damage
