#pragma once

#include "game/combat/weapons/data/DamageData.h"
#include "game/combat/weapons/data/SpawnData.h"
#include "game/common/pooling/PoolItem.h"

namespace Veskar::Mirel::Game::Weapons::Data {

struct IModifierData {
    virtual ~IModifierData() = default;
};

}  // namespace Veskar::Mirel::Game::Weapons::Data

namespace Veskar::Mirel::Game::Weapon {

/// All that describes a shot, be it fired by a weapon or released by another shot. Each description has its own pool.
struct IProjectileData : IPoolData {
    /// The shot's template.
    virtual const std::string& GetPrefabPath() const = 0;
    int DurabilityLength() const { return static_cast<int>(Durability.Durability.size()); }

    /// Whether its direction, or the fan it is spawned in, names this kind of target.
    template <class TargetKind>
    bool IsConfigured() const {
        const auto* fan = dynamic_cast<const Weapons::Data::Spawn::FanSpawnData*>(Spawn.get());
        return (Direction && dynamic_cast<const TargetKind*>(Direction->Target.get())) ||
               (fan && dynamic_cast<const TargetKind*>(fan->SpawnTarget.get()));
    }

    LayerMask TargetLayer;  // where it looks for targets; whom it hurts is up to `Damage`
    std::unique_ptr<Weapons::Data::IMoveData> MoveType;
    std::unique_ptr<IDirectionData> Direction;
    Stat Speed;
    std::unique_ptr<Weapons::Data::Damage::DamageData> Damage;
    std::unique_ptr<Weapons::Data::Spawn::ISpawnData> Spawn;
    Weapons::Data::Spawn::HierarchyData Hierarchy;
    DurabilityData Durability;
    std::vector<std::unique_ptr<Weapons::Data::IModifierData>> Modifiers;
    bool KeepBulletRotationConsistentWithDirection = true;

    ORVANE_MEMBERS(IProjectileData, (), TargetLayer, MoveType, Direction, Speed, Damage, Spawn, Hierarchy, Durability,
                   Modifiers, KeepBulletRotationConsistentWithDirection)
};

/// A shot that another releases.
struct ProjectileData : IProjectileData {
    ProjectileData() { Spawn = std::make_unique<Weapons::Data::Spawn::DefaultSpawnData>(); }

    const std::string& GetPrefabPath() const override { return PrefabPath; }

    std::string PrefabPath;

    static void Describe(RulesOf<ProjectileData>& rules);

    ORVANE_MEMBERS(ProjectileData, (IProjectileData), PrefabPath)
};

}  // namespace Veskar::Mirel::Game::Weapon

namespace Veskar::Mirel::Game {
using Weapon::IProjectileData;
}
