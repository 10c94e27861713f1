#include "game/combat/hero/VariableDamageReceiver.h"

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game {

void VariableDamageReceiver::Initialise(const Stat& maxHealth) {
    constexpr std::size_t usualCategories = 8;
    _damageCategoryCooldown.reserve(usualCategories);
    _maxHealth = &maxHealth;
    _variable->Set(maxHealth.GetValue());
    if (maxHealth.GetValue() <= 0) Log::Warning("Max health is set to zero!");
}

void VariableDamageReceiver::Dispose() {
    _life.EndLife();
    _onKilled.Raise(*this);
    GetObject().Destroy();
}

DamageInfoData VariableDamageReceiver::Receive(float rawDamage, const DamageCategory*, Vector3) {
    _variable->Reduce(rawDamage);
    if (rawDamage != 0) {
        for (const OperationCall& call : rawDamage > 0 ? OnHit : OnRegen) call.Invoke();
    }
    return {rawDamage, !IsAlive()};
}

DamageInfoData VariableDamageReceiver::Receive(float rawDamage, const DamageCategory* category, Vector3 contact,
                                               float cooldown) {
    if (category) {
        double& endsAt = CooldownOf(*category).EndsAt;
        if (!Clock::HasReached(Clock::GameTime(), endsAt)) return {0, !IsAlive()};
        endsAt = Clock::GameTime() + cooldown;
    }
    return Receive(rawDamage, category, contact);
}

VariableDamageReceiver::Cooldown& VariableDamageReceiver::CooldownOf(const DamageCategory& category) {
    // Categories go by the name of their asset, so that a copy shares the cooldown of its original.
    for (Cooldown& known : _damageCategoryCooldown) {
        if (known.Category == &category || known.Category->Asset::Name() == category.Asset::Name()) return known;
    }
    return _damageCategoryCooldown.emplace_back(Cooldown{&category, 0});
}

}  // namespace Veskar::Mirel::Game
