/*
 * Turns contacts into damage and into news of it. Both `OnEnter` handlers announce the hit, pass
 * receivers through `DealDamage`, and report the number of targets last. A credit, when set, also
 * hears of effective damage and of the totals, but not of hits or kills.
 */
#include "game/combat/damage/DamageDealer.h"

#include "engine/base/Global.h"
#include "engine/physics/Physics.h"

namespace Veskar::Mirel::Game {
namespace {

/// One list for all bursts, so that none allocates. A burst takes it out while it deals, in case another follows.
struct BurstVictims {
    BurstVictims() { Spare.reserve(256); }
    std::vector<Collider*> Spare;
};

}  // namespace

DamageDealer::DamageDealer(const DamageSource& source)
    : Maskable(source.Layers), _damageCategory(source.Category), _transform(source.Place), _damage(source.Damage) {}

DamageDealer::DamageType DamageDealer::DealDamage(IDamageReceiver* receiver, Collider* collider, Vector3 contact,
                                                  std::optional<float> cooldown) {
    // A null receiver is accepted, so callers can pass on the result of a component lookup
    // unchecked.
    if (!receiver || !receiver->IsAlive() || !receiver->IsEnabled()) return DamageType::None;

    const DamageInfoData info = cooldown ? receiver->Receive(Damage(), _damageCategory, contact, *cooldown)
                                         : receiver->Receive(Damage(), _damageCategory, contact);
    // This may be less than was dealt: with `DamageReceiver`, a hit of 30 on 10 remaining health
    // raises 10.
    OnDamageEffective.Raise(info.Damage);
    if (Credit) Credit->OnDamageEffective.Raise(info.Damage);
    if (!info.IsDestroyed) return DamageType::Default;

    OnDestroyed.Raise({collider, receiver});
    return DamageType::Kill;
}

void DamageDealer::NotifyOnHit(Collider* collider) {
    OnHit.Raise({collider, _transform->Position()});
}

void DamageDealer::NotifyOnDeal(int affectedTargets) {
    const DamageParams dealt{Damage(), affectedTargets};
    OnDealt.Raise(*this, dealt);
    if (Credit) Credit->OnDealt.Raise(dealt);
}

void StandaloneDamageDealer::OnEnter(Collider& other) {
    if (!_transform || !IsMatching(other)) return;

    // Read before the hit is told, as a listener may move the shot or return it to its pool.
    const Vector3 position = _transform->Position();
    NotifyOnHit(&other);
    if (auto* receiver = other.GetComponent<IDamageReceiver>()) {
        DealDamage(receiver, &other, other.ClosestPoint(position));
        NotifyOnDeal(1);
    }
}

void AreaDamageDealer::OnEnter(Collider& other) {
    if (!_transform || !IsMatching(other)) return;

    const Vector3 position = _transform->Position();
    // Moving the list out leaves an empty one behind, so a burst set off by a death in the loop
    // below fills its own and cannot disturb this one.
    std::vector<Collider*> victims = std::move(Global<BurstVictims>().Spare);
    Physics::CollectCollidersInSphere(position, _range.GetValue(), _layerMask, victims);
    NotifyOnHit(&other);

    const Vector3 contact = other.ClosestPoint(position);
    int count = 0;
    for (const Collider* victim : victims)
        count += DealDamage(victim->GetComponent<IDamageReceiver>(), &other, contact) != DamageType::None;
    // Handed back before the totals are told, so that a burst started by those listeners finds the
    // reserved room again.
    Global<BurstVictims>().Spare = std::move(victims);
    if (count > 0) NotifyOnDeal(count);
}

}  // namespace Veskar::Mirel::Game
