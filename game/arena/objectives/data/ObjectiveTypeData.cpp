/*
 * Fills unit records with the values that an objective's type record holds for all its units, and
 * carries shared values over between type records. Each override calls its base first where the
 * base has something to do, then adds its own members.
 */
#include "game/arena/objectives/data/ObjectiveTypeData.h"

#include "engine/base/Casts.h"

namespace Veskar::Game::Scene::Main::Objectives {

namespace Configuration = Mirel::Game::Objectives::Configuration;

void DefaultObjectiveData::Copy(const IObjectiveData* other) {
    // Assigns only the members of DefaultObjectiveData, so a derived record keeps its own, such as
    // Weapons.
    if (const auto* source = As<DefaultObjectiveData>(other)) *this = *source;
}

void DefaultObjectiveData::SetDefaultData(IUnitData& unit) const {
    auto* breakable = As<Configuration::UnitWithHealthData>(&unit);
    if (!breakable) return;

    // This writes into the record itself. ObjectiveUnitWithHealth::Initialise reads health,
    // effects and vulnerability from there, so the defaults must be in place before it runs.
    if (!breakable->OverrideHealth) breakable->Health = Health;
    if (!breakable->OverrideVfx) {
        breakable->DeathVfx = DeathVfx;
        breakable->HitVfx = HitVfx;
    }
    if (!breakable->OverrideSfx) breakable->DeathSfx = DeathSfx;
    if (!breakable->OverrideVulnerability) breakable->Vulnerability = Vulnerability;
}

void EggCoreObjectiveData::Copy(const IObjectiveData* other) {
    DefaultObjectiveData::Copy(other);
    if (const auto* source = As<EggCoreObjectiveData>(other)) Weapons = source->Weapons;
}

void EggCoreObjectiveData::SetDefaultData(IUnitData& unit) const {
    DefaultObjectiveData::SetDefaultData(unit);
    auto* shooter = As<Configuration::UnitWithWeaponWithHealthAndChildrenData>(&unit);
    // Only shooters carry weapons; other units keep just the shared defaults.
    if (shooter && !shooter->OverrideWeapon) shooter->WeaponsData.Weapons = Weapons;
}

void MiniBossObjectiveData::Copy(const IObjectiveData* other) {
    const auto* source = As<MiniBossObjectiveData>(other);
    if (!source) return;
    StartDuration = source->StartDuration;
    FailDuration = source->FailDuration;
}

}  // namespace Veskar::Game::Scene::Main::Objectives
