#include "game/objectives/data/ObjectiveTypeData.h"

#include "engine/base/Casts.h"

namespace Veskar::Game::Scene::Main::Objectives {

namespace Configuration = Mirel::Game::Objectives::Configuration;

void DefaultObjectiveData::SetDefaultData(IUnitData& unit) const {
    auto* breakable = As<Configuration::UnitWithHealthData>(&unit);
    if (!breakable) return;

    if (!breakable->OverrideHealth) breakable->Health = Health;
    if (!breakable->OverrideVfx) {
        breakable->DeathVfx = DeathVfx;
        breakable->HitVfx = HitVfx;
    }
    if (!breakable->OverrideSfx) breakable->DeathSfx = DeathSfx;
    if (!breakable->OverrideVulnerability) breakable->Vulnerability = Vulnerability;
}

void EggCoreObjectiveData::SetDefaultData(IUnitData& unit) const {
    DefaultObjectiveData::SetDefaultData(unit);
    auto* shooter = As<Configuration::UnitWithWeaponWithHealthAndChildrenData>(&unit);
    if (shooter && !shooter->OverrideWeapon) shooter->WeaponsData.Weapons = Weapons;
}

}  // namespace Veskar::Game::Scene::Main::Objectives
