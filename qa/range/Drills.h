#pragma once

// The hero tries the weapons a few at a time, so that each can be told from the others.

#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "game/common/stats/StatModifier.h"

namespace Veskar::Mirel::Game::Range {

struct DrillData {
    std::string Title;
    std::string Shows;  // the modes that are at work in it
    float Seconds = 10;
    std::vector<WeaponData*> Weapons;            // the first is the one in his hands
    std::vector<Stats::StatModifier> Modifiers;  // for as long as it lasts

    ORVANE_MEMBERS(DrillData, (), Title, Shows, Seconds, Weapons, Modifiers)
};

/// Goes round and round.
class Drills {
public:
    /// The list outlives it.
    Drills(const std::vector<DrillData>& drills, ActorWeaponsController& weapons)
        : _drills(drills), _weapons(weapons) {}

    /// The first call begins the first drill. Not from within a weapon's tick.
    void Update(float seconds);
    /// Takes the present drill's weapons and modifiers away.
    void End();

    Event<const DrillData&> OnBegun;

private:
    const std::vector<DrillData>& _drills;
    Ref<ActorWeaponsController> _weapons;
    const DrillData* _present = nullptr;
    std::size_t _begun = 0;
    float _secondsLeft = 0;
};

}  // namespace Veskar::Mirel::Game::Range
