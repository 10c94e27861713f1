#pragma once

#include "engine/scene/Component.h"
#include "game/common/stats/Stat.h"
#include "game/common/variables/Variables.h"

namespace Veskar::Mirel::Game {

/// Lets the living hero's health grow back, and cuts it down in the next step when it lies above the maximum.
class CharacterHealthController final : public Component {
public:
    /// The stats lie in an asset. `regenAmount` is the share of the maximum that a tick gives back.
    void Initialise(const Stat& regenAmount, const Stat& regenTickSeconds, const Stat& maxHealth);

    /// Up to the maximum. It also raises a hero who has fallen.
    void IncrementHealthWithinBounds(float healthToAdd);

    void OnPhysicsStep() override;

private:
    Variables::FloatVariable* _playerHealthVariable = nullptr;
    const Stat* _healthRegenAmount = nullptr;
    const Stat* _healthRegenTickSeconds = nullptr;
    const Stat* _maxHealth = nullptr;
    double _currentTimer = 0;

    ORVANE_MEMBERS(CharacterHealthController, (), _playerHealthVariable)
};

}  // namespace Veskar::Mirel::Game
