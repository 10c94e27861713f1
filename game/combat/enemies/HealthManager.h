#pragma once

#include "engine/scene/Component.h"

namespace Veskar::Mirel::Game::Enemies {

/// A bare count of health, for a prop that needs no resolver and tells nobody. Enemies have a `DamageReceiver`.
class HealthManager final : public Component {
public:
    void Initialise(int maxHealth) { Health = MaxHealth = maxHealth; }
    void ApplyDamage(int damage) { Health -= damage; }

    int Health = 0;
    int MaxHealth = 0;

    ORVANE_MEMBERS(HealthManager, (), Health, MaxHealth)
};

}  // namespace Veskar::Mirel::Game::Enemies
