/*
 * Picks one of three set-ups by the class of the damage description. The two for touch share the
 * trigger and the damage source and differ in their dealer, while the one for range adds weapons
 * and returns a dealer that deals nothing. Every path that returns thus gives a dealer, which the
 * enemy can use without a null check.
 */
#include "game/combat/enemies/DamageModes.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"
#include "game/combat/damage/AreaStayDamageDealer.h"
#include "game/combat/enemies/EnemyAnimatorController.h"
#include "game/combat/weapons/ActorWeaponsController.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

using Data::Damage::RangeDamageData;
using Data::Damage::StaticDamageData;
using Data::Damage::StaticOverTimeDamageData;

constexpr float k_maxDuration = 0x1p127f;  // claws never wear out

// Adds the shape that the data names, as a trigger. For a type that is neither sphere nor box no
// collider is added, though the callers still make their dealer.
void AddTrigger(const StaticDamageData& data, SceneObject& root) {
    Collider* collider = nullptr;
    if (data.ColliderType == StaticDamageData::PrimitiveType::Sphere)
        collider = &root.AddComponent<SphereCollider>([&](SphereCollider& it) { it.SetRadius(data.Radius); });
    if (data.ColliderType == StaticDamageData::PrimitiveType::Box)
        collider = &root.AddComponent<BoxCollider>([&](BoxCollider& it) { it.SetSize(data.Size); });
    if (!collider) return;

    collider->SetCentre(data.Center);
    collider->SetTrigger(true);
}

DamageSource SourceOf(const StaticDamageData& data, SceneObject& root) {
    return {data.Damage.get(), data.Category, root.GetTransform(), data.Layer};
}

std::shared_ptr<DamageDealer> PrepareStatic(const StaticDamageData& data, SceneObject& root,
                                            IInteractionController& interactions) {
    AddTrigger(data, root);
    const auto dealer = std::make_shared<StandaloneDamageDealer>(SourceOf(data, root));
    // The interactions and the caller both get the dealer, which is told of entering contacts
    // only.
    interactions.RegisterEnter(dealer);
    return dealer;
}

std::shared_ptr<DamageDealer> PrepareOverTime(const StaticOverTimeDamageData& data, SceneObject& root,
                                              IInteractionController& interactions, IDamageReceiver& receiver) {
    AddTrigger(data, root);
    // Only the delay and the first contact come from the data. The duration is 2 to the power of
    // 127, a finite float that no fight outlasts.
    const AreaStayTiming timing{.Delay = data.Delay,
                                .Duration = k_maxDuration,
                                .IsDamageOnInitialContact = data.IsDamageAppliedOnInitialContact,
                                .SleepsUntouched = true};
    const auto dealer = AreaStayDamageDealer::Create(SourceOf(data, root), timing, interactions);
    // As the duration never runs out in practice, it is the enemy's death that clears the dealer.
    // The enemy is pooled, so contacts of one life must not run on into the next.
    receiver.OnKilled().Subscribe(dealer.get(), &AreaStayDamageDealer::Clear);
    return dealer;
}

std::shared_ptr<DamageDealer> PrepareRange(const RangeDamageData& data, SceneObject& root,
                                           const WeaponServices& services) {
    auto& weapons = root.AddComponent<ActorWeaponsController>();
    weapons.Initialise(&root.GetTransform(), services);
    // The whole list goes in before the primary weapon is asked for. If none is marked as primary,
    // the animator controller is left as it is.
    for (const WeaponEquipData& weapon : data.Weapons) weapons.AddListedWeapon({weapon.WeaponData, weapon.IsPrimary});

    auto* animatorController = root.GetComponent<EnemyAnimatorController>();
    if (animatorController && weapons.GetPrimary()) animatorController->Initialise(*weapons.GetPrimary());
    return std::make_shared<NoDamageDealer>(root.GetTransform());
}

}  // namespace

std::shared_ptr<DamageDealer> DamageModes::Prepare(const Data::Damage::IDamageData* data, SceneObject& root,
                                                   IInteractionController& interactions, IDamageReceiver& receiver,
                                                   const WeaponServices& services) {
    // The over-time class is also a `StaticDamageData`, so it must be tested first: the cast below
    // would accept it and give it the plain touch dealer.
    if (IsExactly<StaticOverTimeDamageData>(data))
        return PrepareOverTime(*As<StaticOverTimeDamageData>(data), root, interactions, receiver);
    if (const auto* touch = As<StaticDamageData>(data)) return PrepareStatic(*touch, root, interactions);
    if (IsExactly<RangeDamageData>(data)) return PrepareRange(*As<RangeDamageData>(data), root, services);
    throw ArgumentOutOfRangeError("data");
}

}  // namespace Veskar::Mirel::Game::Enemies
