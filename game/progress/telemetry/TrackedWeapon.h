#pragma once

#include <memory>
#include <string>

#include "engine/base/OrderedMap.h"
#include "game/combat/weapons/WeaponController.h"

namespace Veskar::Mirel::Game {
struct DamageCredit;
}

namespace Veskar::Game::Services::Analytics {

/// What one weapon has done in a run, with all that its shots have set off. It outlives the weapon, and goes on
/// counting what that has left burning.
class TrackedWeapon : public Referable {
public:
    struct TimeStampEntry {
        float Damage = 0;
        float EffectiveDamage = 0;
        int Level = 0;  // 0 before the hero had it
    };

    explicit TrackedWeapon(Mirel::Game::WeaponController& weapon);

    /// The first snapshot of a time stays.
    void NewLogAtTime(float time) { _timeStamps.emplace(time, Snapshot(_level)); }
    /// For the times before the hero had it, `to` included.
    void BackfillLogs(float from, float to, float interval);

    const Mirel::Game::WeaponData& Data() const { return _data; }
    std::string ToString() const;
    const OrderedMap<float, TimeStampEntry>& TimeStamps() const { return _timeStamps; }

    // Doubles, since a float that holds millions no longer takes in a small hit.
    double Damage = 0;
    double EffectiveDamage = 0;  // the health that its victims lost

private:
    void OnWeaponLevelUp(const Mirel::Game::WeaponData* upgraded);
    TimeStampEntry Snapshot(int level) const;

    const Mirel::Game::WeaponData& _data;
    std::shared_ptr<Mirel::Game::DamageCredit> _credit;
    OrderedMap<float, TimeStampEntry> _timeStamps;
    int _level = 1;
};

}  // namespace Veskar::Game::Services::Analytics
