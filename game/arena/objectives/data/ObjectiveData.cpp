/*
 * Flattens an objective's tree of unit records into one map by Guid, depth first.
 */
#include "game/arena/objectives/data/ObjectiveData.h"

#include "engine/base/Casts.h"
#include "engine/base/Errors.h"

namespace Veskar::Mirel::Game::Objectives {
namespace {

void Collect(const std::vector<std::shared_ptr<Configuration::IUnitData>>& units, ObjectiveData::UnitsByGuid& all) {
    for (const auto& unit : units) {
        if (!unit) continue;
        // The map borrows the pointers, so it must not outlive the records. Two empty guids count
        // as a duplicate too.
        if (!all.emplace(unit->Guid, unit.get()).second)
            throw ArgumentError("Guid", "Two units of an objective have the guid " + unit->Guid);
        // The parent went in above, which keeps it ahead of its children.
        if (const auto* parent = As<Configuration::UnitWithHealthAndChildrenData>(unit.get()))
            Collect(parent->Entities, all);
    }
}

}  // namespace

ObjectiveData::UnitsByGuid ObjectiveData::EntitiesData() const {
    UnitsByGuid all;
    Collect(_entitiesData, all);
    return all;
}

}  // namespace Veskar::Mirel::Game::Objectives
