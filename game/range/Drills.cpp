/*
 * When a drill's time is up, replaces the weapons with those of the next drill, going round the
 * list without end, and raises OnBegun.
 */
#include "game/range/Drills.h"

namespace Veskar::Mirel::Game::Range {

void Drills::Update(float seconds) {
    _secondsLeft -= seconds;
    if (_secondsLeft > 0 || _drills.empty() || !_weapons) return;

    const DrillData& drill = _drills[_begun++ % _drills.size()];
    // Adding keeps the overshoot: at -0.2 a drill of 10 seconds gets 9.8, so late frames do not
    // pile up.
    _secondsLeft += drill.Seconds;
    _weapons->Dispose();
    for (WeaponData* weapon : drill.Weapons)
        if (weapon) _weapons->AddWeapon({weapon, weapon == drill.Weapons.front()});
    OnBegun.Raise(drill);
}

}  // namespace Veskar::Mirel::Game::Range
