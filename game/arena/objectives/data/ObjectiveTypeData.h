#pragma once

// The exact class of an objective's type record chooses its kind. The record holds what its units have in common.

#include "game/arena/objectives/data/UnitData.h"

namespace Veskar::Game::Scene::Main::Objectives {

using Mirel::Game::Objectives::Configuration::IUnitData;

struct IObjectiveData {
    virtual ~IObjectiveData() = default;
    /// For editing: takes over what a record of another kind has in common with this one. Nothing from null.
    virtual void Copy(const IObjectiveData*) {}
    /// Writes into a unit's record all that it does not override.
    virtual void SetDefaultData(IUnitData&) const {}
};

struct UndefinedObjectiveData : IObjectiveData {
    ORVANE_MEMBERS(UndefinedObjectiveData, ())
};

/// No kind by itself.
struct DefaultObjectiveData : IObjectiveData {
    void Copy(const IObjectiveData* other) override;
    void SetDefaultData(IUnitData& unit) const override;

    Mirel::Game::Stat Health;
    std::string HitVfx;
    std::string DeathVfx;
    std::string DeathSfx;
    Mirel::Game::VulnerabilityDictionary Vulnerability;

    static void Describe(RulesOf<DefaultObjectiveData>& rules);

    ORVANE_MEMBERS(DefaultObjectiveData, (), Health, HitVfx, DeathVfx, DeathSfx, Vulnerability)
};

struct NestObjectiveData : DefaultObjectiveData {
    ORVANE_MEMBERS(NestObjectiveData, (DefaultObjectiveData))
};

struct EggCoreObjectiveData : DefaultObjectiveData {
    void Copy(const IObjectiveData* other) override;
    void SetDefaultData(IUnitData& unit) const override;

    std::vector<Mirel::Game::Weapon::WeaponData*> Weapons;

    ORVANE_MEMBERS(EggCoreObjectiveData, (DefaultObjectiveData), Weapons)
};

struct MiniBossObjectiveData : IObjectiveData {
    void Copy(const IObjectiveData* other) override;

    float StartDuration = 0;        // not read
    float FailDuration = 0;         // not read
    bool IsChangePosition = false;  // the boss hops between three points

    ORVANE_MEMBERS(MiniBossObjectiveData, (), StartDuration, FailDuration, IsChangePosition)
};

}  // namespace Veskar::Game::Scene::Main::Objectives
