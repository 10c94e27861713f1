#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/Operations.h"
#include "game/combat/damage/IDamageReceiver.h"
#include "game/common/stats/Stat.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game {

/// The hero's health, which lies in a variable. Running out of it raises nothing here: whoever watches the variable
/// decides whether he dies or plays on. Negative damage heals, also beyond the maximum.
class VariableDamageReceiver final : public Component, public IDamageReceiver {
public:
    /// Fills the variable. The stat lies in an asset.
    void Initialise(const Stat& maxHealth);
    void Initialise(Stat&&) = delete;
    /// Raises `OnKilled`, and destroys its object.
    void Dispose();

    float MaxHealth() const override { return _maxHealth ? _maxHealth->GetValue() : 100; }
    float Health() const override { return _variable->Value; }
    bool IsAlive() const override { return Health() > 0; }
    bool IsEnabled() const override { return Component::IsEnabled(); }
    Event<IDamageReceiver&>& OnKilled() override { return _onKilled; }
    Ref<IDamageReceiver> UntilKilled() override { return {this, _life.GetIdentity()}; }

    DamageInfoData Receive(float rawDamage, const DamageCategory* category, Vector3 contact) override;
    /// Areas of one category that overlap hurt him once a cooldown between them.
    DamageInfoData Receive(float rawDamage, const DamageCategory* category, Vector3 contact, float cooldown) override;

    /// Keeps the variable's `Max` at the stat.
    void OnFrame() override {
        if (_maxHealth) _variable->Max = _maxHealth->GetValue();
    }

    std::vector<OperationCall> OnHit;
    std::vector<OperationCall> OnRegen;

private:
    struct Cooldown {
        const DamageCategory* Category;
        double EndsAt;  // game time
    };

    Cooldown& CooldownOf(const DamageCategory& category);

    Variables::FloatVariable* _variable = nullptr;
    const Stat* _maxHealth = nullptr;
    std::vector<Cooldown> _damageCategoryCooldown;
    Referable _life;
    Event<IDamageReceiver&> _onKilled;

    ORVANE_MEMBERS(VariableDamageReceiver, (), OnHit, OnRegen, _variable)
};

}  // namespace Veskar::Mirel::Game
