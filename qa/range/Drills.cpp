/*
 * Runs the drills in turn and takes away the weapons and modifiers of one before it hands out
 * those of the next.
 */
#include "qa/range/Drills.h"

#include "game/common/stats/StatModifierSystem.h"

namespace Veskar::Mirel::Game::Range {

void Drills::Update(float seconds) {
    _secondsLeft -= seconds;
    if (_secondsLeft > 0 || _drills.empty() || !_weapons) return;

    End();
    const DrillData& drill = _drills[_begun++ % _drills.size()];
    _present = &drill;
    // Added, not set, so that a late change shortens the next drill: 0.2 seconds over leaves 9.8
    // of 10.
    _secondsLeft += drill.Seconds;
    Stats::StatModifierSystem::GetInstance().ModifyStat(drill.Modifiers);
    for (WeaponData* weapon : drill.Weapons)
        if (weapon) _weapons->AddWeapon({weapon, weapon == drill.Weapons.front()});
    OnBegun.Raise(drill);
}

void Drills::End() {
    if (!_present) return;
    // The exchange empties _present, so a second End does nothing.
    Stats::StatModifierSystem::GetInstance().RemoveStatModification(std::exchange(_present, nullptr)->Modifiers);
    if (_weapons && !_weapons->IsDestroyed()) _weapons->Dispose();
}

}  // namespace Veskar::Mirel::Game::Range
