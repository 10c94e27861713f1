#include "game/combat/damage/DamageReceiver.h"

#include <algorithm>

namespace Veskar::Mirel::Game {

DamageReceiver& DamageReceiver::SetResolver(std::unique_ptr<IDamageResolver> resolver) {
    _damageResolver = std::move(resolver);
    return *this;
}

void DamageReceiver::SetMaxHealth(const Stat& maxHealth) {
    _maxHealth = &maxHealth;
    _health = maxHealth.GetValue();
}

DamageInfoData DamageReceiver::Receive(float rawDamage, const DamageCategory* category, Vector3 contact) {
    const float resolved = _damageResolver ? _damageResolver->Resolve(rawDamage, category) : rawDamage;
    const float before = _health;
    _health -= resolved;
    _damageObservable.Notify({resolved, category, resolved != rawDamage, contact});

    // Asked before the death is told: by then the same object may live again.
    const bool isDestroyed = !IsAlive();
    if (isDestroyed) Die();
    return {std::min(before, resolved), isDestroyed};
}

void DamageReceiver::Increment(float healthToAdd, const DamageCategory* category) {
    if (_health >= MaxHealth()) return;

    const float added = std::min(healthToAdd, MaxHealth() - _health);
    _health += added;
    _damageObservable.Notify({-added, category});
}

void DamageReceiver::Destroy() {
    _health = 0;
    Die();
}

void DamageReceiver::OnDisabled() {
    // An area hears that it has left only after its next tick, when it may lie in its pool or stand somewhere else.
    if (!GetObject().IsActive()) _life.EndLife();
}

void DamageReceiver::Die() {
    _life.EndLife();
    _onKilled.Raise(*this);
    _destroyObservable.Notify();
}

}  // namespace Veskar::Mirel::Game
