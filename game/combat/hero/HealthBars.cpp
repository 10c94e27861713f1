#include "game/combat/hero/HealthBars.h"

#include "engine/ui/Picture.h"

namespace Veskar::Mirel::Game {

void CharacterVariableHealthDisplay::Initialise(const Stat& maxHealthStat) {
    _maxHealthStat = &maxHealthStat;
    Refresh();
}

void CharacterVariableHealthDisplay::OnEnabled() {
    _health->OnChanged.Subscribe(this, &CharacterVariableHealthDisplay::Refresh);
    Refresh();
}

void CharacterVariableHealthDisplay::OnDisabled() {
    _health->OnChanged.UnsubscribeAll(this);
}

void CharacterVariableHealthDisplay::OnPhysicsStep() {
    if (_maxHealthStat && _maxHealthStat->GetValue() != _currentMaxHealth) Refresh();
}

void CharacterVariableHealthDisplay::Refresh() {
    if (!_maxHealthStat || !_barImage) return;
    _currentMaxHealth = _maxHealthStat->GetValue();
    _barImage->SetFill(_health->Value / _currentMaxHealth);
    _barImage->SetColour(_barImage->Fill() < _lowShare ? _lowColour : _colour);
}

}  // namespace Veskar::Mirel::Game
