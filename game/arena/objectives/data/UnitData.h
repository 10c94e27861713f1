#pragma once

// What the pieces of an objective are. Each record belongs to the `ObjectiveEntity` of the same `Guid` in the
// objective's template.

#include <memory>
#include <string>
#include <vector>

#include "game/combat/damage/DamageResolvers.h"

namespace Veskar::Mirel::Game::Enemies {
struct EnemyData;
}
namespace Veskar::Mirel::Game::Weapon {
struct WeaponData;
}

namespace Veskar::Mirel::Game::Objectives::Configuration {

struct IUnitData {
    virtual ~IUnitData() = default;

    std::string Guid;  // unique within one objective

    ORVANE_MEMBERS(IUnitData, (), Guid)
};

/// A unit that only plays animations.
struct UnitDefaultData : IUnitData {
    std::string Path;  // not read

    ORVANE_MEMBERS(UnitDefaultData, (IUnitData), Path)
};

struct UnitMiniBossData : UnitDefaultData {
    Enemies::EnemyData* Boss = nullptr;

    ORVANE_MEMBERS(UnitMiniBossData, (UnitDefaultData), Boss)
};

/// A unit that can be destroyed. What it does not override, it takes from the objective's `IObjectiveData`.
struct UnitWithHealthData : UnitDefaultData {
    bool OverrideVulnerability = false;
    bool OverrideHealth = false;
    bool OverrideVfx = false;
    bool OverrideSfx = false;
    bool ShouldIncludeInProgress = true;
    Stat Health;
    std::string DeathVfx;  // these three are paths of assets
    std::string DeathSfx;
    std::string HitVfx;
    VulnerabilityDictionary Vulnerability;

    static void Describe(RulesOf<UnitWithHealthData>& rules);

    ORVANE_MEMBERS(UnitWithHealthData, (UnitDefaultData), OverrideVulnerability, OverrideHealth, OverrideVfx,
                   OverrideSfx, ShouldIncludeInProgress, Health, DeathVfx, DeathSfx, HitVfx, Vulnerability)
};

/// Protected while its children live.
struct UnitWithHealthAndChildrenData : UnitWithHealthData {
    std::vector<std::shared_ptr<IUnitData>> Entities;

    ORVANE_MEMBERS(UnitWithHealthAndChildrenData, (UnitWithHealthData), Entities)
};

struct UnitWithWeaponWithHealthAndChildrenData : UnitWithHealthAndChildrenData {
    struct UnitWeaponData {
        std::vector<Weapon::WeaponData*> Weapons;

        ORVANE_MEMBERS(UnitWeaponData, (), Weapons)
    };

    bool OverrideWeapon = false;
    UnitWeaponData WeaponsData;

    ORVANE_MEMBERS(UnitWithWeaponWithHealthAndChildrenData, (UnitWithHealthAndChildrenData), OverrideWeapon,
                   WeaponsData)
};

}  // namespace Veskar::Mirel::Game::Objectives::Configuration
