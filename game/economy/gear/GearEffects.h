#pragma once

// What a quality of a piece adds to the piece's plain bonus.

#include "game/common/stats/StatModifier.h"

namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game {

struct IGearEffectProvider {
    virtual ~IGearEffectProvider() = default;
};

/// Applies while the piece is worn.
struct StatGearEffectProvider : IGearEffectProvider {
    Stats::StatModifier StatEffect;

    ORVANE_MEMBERS(StatGearEffectProvider, (), StatEffect)
};

/// Wearing passes over it: the hero's weapon is the `GearPieceData::WeaponData` of his weapon slot.
struct WeaponGearEffectProvider : IGearEffectProvider {
    Weapon::WeaponData* WeaponEffect = nullptr;

    ORVANE_MEMBERS(WeaponGearEffectProvider, (), WeaponEffect)
};

/// Says that nothing was forgotten.
struct NoGearEffectProvider : IGearEffectProvider {
    ORVANE_MEMBERS(NoGearEffectProvider, ())
};

}  // namespace Veskar::Mirel::Game
