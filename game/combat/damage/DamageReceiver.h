#pragma once

// The health of an enemy, a trooper, an objective's unit or a crate. A hit is told to the damage observers; when
// health runs out `OnKilled` is raised, and then the destroy observers hear of it in their order. Observers and
// resolver stay attached while a pooled object is used again; `SetMaxHealth` brings it back to life.

#include <memory>

#include "engine/scene/SceneObject.h"
#include "game/combat/damage/DamageResolvers.h"
#include "game/common/actors/Observable.h"

namespace Veskar::Mirel::Game {

struct DamageObserverParams {
    float Damage = 0;  // resolved; negative for healing
    const DamageCategory* Category = nullptr;
    bool HasVulnerability = false;  // resolving has changed the damage
    Vector3 Contact;
};

class DamageReceiver final : public Component, public IDamageReceiver {
public:
    /// Without one, damage is taken as it comes.
    DamageReceiver& SetResolver(std::unique_ptr<IDamageResolver> resolver);
    /// Fills its health. The stat lies in an asset, and is read anew whenever the maximum is asked for.
    void SetMaxHealth(const Stat& maxHealth);
    void SetMaxHealth(Stat&&) = delete;
    /// Sets the health alone.
    void SetMaxHealth(float health) { _health = health; }

    float MaxHealth() const override { return _maxHealth ? _maxHealth->GetValue() : 100; }
    float Health() const override { return _health; }
    bool IsAlive() const override { return _health > 0; }
    bool IsEnabled() const override { return Component::IsEnabled(); }
    Event<IDamageReceiver&>& OnKilled() override { return _onKilled; }
    Ref<IDamageReceiver> UntilKilled() override { return {this, _life.GetIdentity()}; }

    DamageInfoData Receive(float rawDamage, const DamageCategory* category, Vector3 contact) override;
    /// Knows no cooldown.
    DamageInfoData Receive(float rawDamage, const DamageCategory* category, Vector3 contact, float) override {
        return Receive(rawDamage, category, contact);
    }
    /// Heals up to the maximum.
    void Increment(float healthToAdd, const DamageCategory* category);
    /// Death without a hit.
    void Destroy();

    Observable<DamageObserverParams>& DamageObservers() { return _damageObservable; }
    Observable<DestroyObserverParams>& DestroyObservers() { return _destroyObservable; }

    void OnDisabled() override;

private:
    void Die();

    float _health = 0;
    const Stat* _maxHealth = nullptr;
    std::unique_ptr<IDamageResolver> _damageResolver;
    Referable _life;
    Event<IDamageReceiver&> _onKilled;
    Observable<DamageObserverParams> _damageObservable;
    Observable<DestroyObserverParams> _destroyObservable;

    ORVANE_MEMBERS(DamageReceiver, ())
};

}  // namespace Veskar::Mirel::Game
