#pragma once

#include "game/combat/weapons/data/ModifierData.h"

namespace Veskar::Mirel::Game::Enemies {

struct IModifierData {
    virtual ~IModifierData() = default;
};

struct NoModifierData : IModifierData {
    ORVANE_MEMBERS(NoModifierData, ())
};

/// It leaves a patch that hurts where it dies.
struct AreaOfEffectModifierData : IModifierData, Weapons::Data::AreaOfEffectModifierData {
    ORVANE_MEMBERS(AreaOfEffectModifierData, (Weapons::Data::AreaOfEffectModifierData))
};

/// Only an enemy that has it is thrown back by the shots that can do so.
struct KnockbackModifierData : IModifierData {
    float Multiplier = 0;

    ORVANE_MEMBERS(KnockbackModifierData, (), Multiplier)
};

}  // namespace Veskar::Mirel::Game::Enemies
