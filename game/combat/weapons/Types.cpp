#include "game/combat/weapons/Types.h"

#include "engine/assets/AssetPath.h"
#include "engine/base/Casts.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/Sprite.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/combat/weapons/data/BonusDropData.h"
#include "game/combat/weapons/data/ModifierData.h"
#include "game/combat/weapons/projectile/ParticleInteraction.h"
#include "game/combat/weapons/projectile/ProjectileScalers.h"
#include "game/combat/weapons/spawning/ProjectileOrigin.h"
#include "player/audio/AudioData.h"

namespace Veskar::Mirel::Game {
namespace {

void RegisterFiring(TypeRegistry& types) {
    types.Add<Weapon::BurstData>();
    types.Add<Weapon::ContinuousData>();
    types.Add<Weapon::DelayData>();
    types.Add<Weapon::InstantData>();
    types.Add<Weapon::LoopData>();

    types.Add<Weapon::FacingLimitData>();
    types.Add<Weapon::RangeLimitData>();

    namespace Spawn = Weapons::Data::Spawn;
    types.Add<Spawn::DefaultSpawnData>();
    types.Add<Spawn::OriginSpawnData>();
    types.Add<Spawn::RandomAroundSpawnData>().DoesNothing();
    types.Add<Spawn::RandomSpawnData>();
    types.Add<Spawn::SplitSpawnData>();
    types.Add<Spawn::SpreadSpawnData>();
}

void RegisterFlight(TypeRegistry& types) {
    types.Add<Weapon::NearestTargetData>();
    types.Add<Weapon::NoTargetData>();
    types.Add<Weapon::RandomTargetData>();

    types.Add<Weapon::ArcData>().Needs({"Target"});
    types.Add<Weapon::ForwardData>().Needs({"Target"});
    types.Add<Weapon::OrbitData>();
    types.Add<Weapon::SplineData>().DoesNothing();
    types.Add<Weapon::StationaryData>();
    types.Add<Weapon::SweepData>().DoesNothing();
    types.Add<Weapon::WaveData>();

    types.Add<Weapons::Data::RigidbodyData>();
    types.Add<Weapons::Data::TransformData>();

    types.Add<Weapon::DurabilityData>().Needs({"Durability"});
    types.Add<Weapon::DistanceData>();
    types.Add<Weapon::HitData>();
    types.Add<Weapon::IndestructibleData>();
    types.Add<Weapon::LifetimeData>();
}

void RegisterDamage(TypeRegistry& types) {
    namespace Damage = Weapons::Data::Damage;
    types.Add<Damage::DamageData>().Needs({"Interaction"}).DoesNothing();
    types.Add<Damage::AreaDamageData>();
    types.Add<Damage::AreaOverTimeDamageData>();
    types.Add<Damage::StaticDamageData>();

    namespace Interaction = Controllers::Weapons::Data::Interaction;
    types.Add<Interaction::ColliderInteractionData>();
    types.Add<Interaction::ParticleInteractionData>();
    types.Add<Interaction::ViewportInteractionData>();
}

void RegisterModifiers(TypeRegistry& types) {
    namespace Data = Weapons::Data;
    types.Add<Data::AreaOnHitDamageOverTimeModiferData>();
    types.Add<Data::BonusDropModifierData>();
    types.Add<Data::CollectablesStayDestroyModifierData>();
    types.Add<Data::EdgeBounceModifierData>();
    types.Add<Data::KnockbackModifierData>();
    types.Add<Data::ShockWaveModifierData>();
    types.Add<Data::SubProjectileData>().Needs({"Behaviour"});
    types.Add<Data::SubProjectileModifierData>();

    types.Add<Data::SubProjectileDeathBehaviourData>();
    types.Add<Data::SubProjectileHitBehaviourData>();
    types.Add<Data::SubProjectileLoopBehaviourData>();
    types.Add<Data::SubProjectileSingleBehaviourData>();

    types.Add<MaxPlayerLevelCondition>();
    types.Add<MinPlayerLevelCondition>();
}

}  // namespace

void Weapon::WeaponResources::Describe(RulesOf<WeaponResources>& rules) {
    rules.Member(&WeaponResources::WeaponModelPath).Form(AssetPath::Read);
    rules.Member(&WeaponResources::WeaponHighQualityModelPath).Form(AssetPath::Read);
    rules.Member(&WeaponResources::ProjectileModelPath).Form(AssetPath::Read);
    rules.Member(&WeaponResources::WeaponMuzzleFlash).Form(AssetPath::Read);
}

void WeaponData::Describe(RulesOf<WeaponData>& rules) {
    rules.AfterRead([](WeaponData& weapon) {
        if (As<Weapon::OrbitData>(weapon.Direction)) weapon.Limiters.clear();
    });
}

void Weapon::DurabilityData::Describe(RulesOf<DurabilityData>& rules) {
    rules.Member(&DurabilityData::VfxPath).Form(AssetPath::Read);
}

void Weapons::Data::AreaOfEffectModifierData::Describe(RulesOf<AreaOfEffectModifierData>& rules) {
    rules.Member(&AreaOfEffectModifierData::PrefabPath).Form(AssetPath::Read);
}

void Weapons::Data::ShockWaveData::Describe(RulesOf<ShockWaveData>& rules) {
    rules.Member(&ShockWaveData::PrefabPath).Form(AssetPath::Read);
}

void Weapon::ProjectileData::Describe(RulesOf<ProjectileData>& rules) {
    rules.Member(&ProjectileData::PrefabPath).Form(AssetPath::Read);
}

void RegisterWeaponsTypes(TypeRegistry& types) {
    types.Add<ActorWeaponsController>();
    types.Add<ProjectileOrigin>();
    types.Add<Interactions::ParticleInteractionTrigger>();
    types.Add<Projectiles::ParticleProjectileDurationScaler>();
    types.Add<Projectiles::TransformProjectileSizeScaler>();
    types.Add<IProjectileData>().Needs({"MoveType", "Spawn", "Damage", "Direction"}).NeedsEachOf({"Modifiers"});
    types.Add<WeaponData>().Needs({"Behaviour"}).NeedsEachOf({"Limiters"});
    RegisterFiring(types);
    RegisterFlight(types);
    RegisterDamage(types);
    RegisterModifiers(types);
}

}  // namespace Veskar::Mirel::Game
