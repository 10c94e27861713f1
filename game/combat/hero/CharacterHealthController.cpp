#include "game/combat/hero/CharacterHealthController.h"

#include <algorithm>

#include "engine/base/Clock.h"

namespace Veskar::Mirel::Game {

void CharacterHealthController::Initialise(const Stat& regenAmount, const Stat& regenTickSeconds,
                                           const Stat& maxHealth) {
    _healthRegenAmount = &regenAmount;
    _healthRegenTickSeconds = &regenTickSeconds;
    _maxHealth = &maxHealth;
}

void CharacterHealthController::IncrementHealthWithinBounds(float healthToAdd) {
    if (!_maxHealth) return;
    const float missing = _maxHealth->GetValue() - _playerHealthVariable->Value;
    if (missing > 0) _playerHealthVariable->Add(std::min(healthToAdd, missing));
}

void CharacterHealthController::OnPhysicsStep() {
    if (!_maxHealth || _playerHealthVariable->Value <= 0) return;
    const float max = _maxHealth->GetValue();
    if (max < _playerHealthVariable->Value) return _playerHealthVariable->Set(max);

    _currentTimer += Clock::StepLength;
    const float share = _healthRegenAmount->GetValue();
    if (share <= 0 || !Clock::HasReached(_currentTimer, _healthRegenTickSeconds->GetValue())) return;

    _currentTimer = 0;
    IncrementHealthWithinBounds(max * share);
}

}  // namespace Veskar::Mirel::Game
