#pragma once

// The conditions that ask what the hero holds. Those that ask for his level are with the weapons, whose bonus drops
// have conditions too.

#include "game/combat/weapons/Skills.h"

namespace Veskar::Mirel::Game {

struct SkillData;

struct PrimaryWeaponSkillCondition final : ISkillCondition {
    bool IsConditionMet(const Weapon::WeaponData* primaryWeapon) const {
        return primaryWeapon == RequiredPrimaryWeapon;
    }

    Weapon::WeaponData* RequiredPrimaryWeapon = nullptr;

    ORVANE_MEMBERS(PrimaryWeaponSkillCondition, (), RequiredPrimaryWeapon)
};

struct UnlockedSkillCondition final : ISkillCondition {
    /// Never by a skill that an evolution has replaced.
    bool IsConditionMet(const ISkillsProvider& skills) const;
    bool AllowsBonusDrop(std::uint32_t, const ISkillsProvider* skills) const override {
        return skills && IsConditionMet(*skills);
    }

    SkillData* RequiredSkill = nullptr;
    bool RequireMaxLevel = false;
    int RequiredSkillLevel = 0;    // stars at least, without `RequireMaxLevel`
    bool ReplaceOnUnlock = false;  // of an evolution: the skill goes, and the weapon that it gave

    ORVANE_MEMBERS(UnlockedSkillCondition, (), RequiredSkill, RequireMaxLevel, RequiredSkillLevel, ReplaceOnUnlock)
};

}  // namespace Veskar::Mirel::Game
