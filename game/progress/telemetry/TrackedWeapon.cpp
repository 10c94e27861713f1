/*
 * Listens to the damage credit of one weapon and to the upgrades of all, and keeps running totals
 * from which snapshots are taken.
 */
#include "game/progress/telemetry/TrackedWeapon.h"

#include "engine/base/Format.h"
#include "engine/base/Global.h"
#include "game/combat/damage/DamageDealer.h"
#include "game/combat/weapons/Skills.h"
#include "game/combat/weapons/WeaponBuilder.h"

namespace Veskar::Game::Services::Analytics {

TrackedWeapon::TrackedWeapon(Mirel::Game::WeaponController& weapon)
    : _data(*weapon.Data()), _credit(weapon.Builder().Credit()) {
    // The handlers hold the address of this object, so it must stay where it was built.
    _credit->OnDealt.Subscribe(this,
                               [this](const Mirel::Game::DamageParams& dealt) { Damage += dealt.DamageDealtTotal(); });
    _credit->OnDamageEffective.Subscribe(this, [this](float damage) { EffectiveDamage += damage; });
    Global<Mirel::Game::SkillSignals>().OnWeaponUpgraded.Subscribe(this, &TrackedWeapon::OnWeaponLevelUp);
}

void TrackedWeapon::OnWeaponLevelUp(const Mirel::Game::WeaponData* upgraded) {
    // The signal is shared by all weapons, so the address of the data tells whether this one is
    // meant.
    if (upgraded == &_data) ++_level;
}

void TrackedWeapon::BackfillLogs(float from, float to, float interval) {
    // The interval must be above 0, or the loop would not end.
    for (float time = from; time <= to; time += interval) _timeStamps.emplace(time, Snapshot(0));
}

TrackedWeapon::TimeStampEntry TrackedWeapon::Snapshot(int level) const {
    return {static_cast<float>(Damage), static_cast<float>(EffectiveDamage), level};
}

std::string TrackedWeapon::ToString() const {
    return Format("{0} = {1}", _data.Name, static_cast<float>(Damage));
}

}  // namespace Veskar::Game::Services::Analytics
