/*
 * Follows a set of units with health and marks the objective completed when the last one that
 * counts has died. `Configure` gathers the units; `Initialise` then fills their health, fixes the
 * starting count and subscribes to their deaths, so it relies on `Configure` having run. Progress
 * is recounted from the living units on each request. The egg core adds the start and stop of its
 * parents and shooters around the same fight.
 */
#include "game/arena/objectives/BreakableObjectives.h"

#include <algorithm>

#include "engine/assets/Assets.h"
#include "game/combat/feedback/DamageObservers.h"

namespace Veskar::Mirel::Game::Components::Objectives {

void BreakableObjective::Configure(const Game::Objectives::ObjectiveData& data) {
    DefaultObjective::Configure(data);
    _objectiveUnitsWithHealth = Collect<ObjectiveUnitWithHealth>();
}

void BreakableObjective::Initialise(ObjectiveProgressView* view, Vector3 position, IPoolingService& poolingService) {
    DefaultObjective::Initialise(view, position, poolingService);
    for (const auto& unit : _objectiveUnitsWithHealth)
        if (unit) unit->FillHealth();
    // Taken after the refill, because only living units count. It stays fixed from here: with 5 at
    // first and 3 standing, `Progress` gives 2 / 5 = 0.4.
    _initialUnitsCount = CountStanding();

    auto* numbers = Assets::Load<DamageIndicatorData>(DamageIndicatorData::ResourcePath);
    for (const auto& unit : _objectiveUnitsWithHealth) {
        if (!unit) continue;
        DamageReceiver& receiver = unit->GetDamageReceiver();
        receiver.DamageObservers().Subscribe(
            std::make_shared<DamageTextObserver>(unit->GetTransform(), numbers, &poolingService));
        // Units that don't count still show damage numbers, but their deaths can't complete the
        // objective.
        if (!unit->ShouldIncludeInProgress()) continue;
        receiver.OnKilled().Subscribe(this, [this] {
            if (CountStanding() == 0) MarkCompleted();
        });
    }
}

void BreakableObjective::BeginFight() {
    for (const auto& unit : _objectiveUnitsWithHealth)
        if (unit) unit->SetExposed(StartsExposed(*unit));
}

void BreakableObjective::AbandonFight() {
    for (const auto& unit : _objectiveUnitsWithHealth)
        if (unit) unit->SetExposed(false);
}

DefaultObjective::Tally BreakableObjective::GetTally() const {
    return {static_cast<float>(_initialUnitsCount - CountStanding()), static_cast<float>(_initialUnitsCount)};
}

float BreakableObjective::Progress() const {
    const auto [destroyed, total] = GetTally();
    // With no counting unit the total is 0, and the division must not happen.
    return total > 0 ? destroyed / total : 0;
}

int BreakableObjective::CountStanding() const {
    return static_cast<int>(std::ranges::count_if(_objectiveUnitsWithHealth, [](const auto& unit) {
        return unit && unit->ShouldIncludeInProgress() && unit->GetDamageReceiver().IsAlive();
    }));
}

void EggCoreObjective::BeginFight() {
    // Parents start before the base class runs, since it calls `StartsExposed`, which asks them
    // whether they are protected.
    for (const auto& parent : Collect<ObjectiveUnitWithChildren>()) parent->DoStart();
    for (const auto& shooter : Collect<ObjectiveUnitWithWeapon>()) shooter->DoStart();
    BreakableObjective::BeginFight();
}

void EggCoreObjective::AbandonFight() {
    for (const auto& shooter : Collect<ObjectiveUnitWithWeapon>()) shooter->DoFail();
    BreakableObjective::AbandonFight();
}

bool EggCoreObjective::StartsExposed(const ObjectiveUnitWithHealth& unit) const {
    const auto* parent = unit.GetComponent<ObjectiveUnitWithChildren>();
    return !parent || !parent->IsProtected();
}

}  // namespace Veskar::Mirel::Game::Components::Objectives
