/*
 * Sorts the pooled items of the scene into lists, from which the other methods then answer what is
 * nearest. The lists hold references, not positions, so an answer uses present places, and what
 * has gone or been switched off is passed over. Scan must come first: before it the lists are
 * empty and nothing is found, and what appears later waits for the next Scan.
 */
#include "qa/autoplayer/Surroundings.h"

#include "engine/scene/Scenes.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/objectives/Objective.h"
#include "game/arena/objectives/units/ObjectiveUnits.h"
#include "game/arena/squad/SquadService.h"
#include "game/arena/squad/beacons/SquadZoneSpawner.h"
#include "game/combat/drops/CollectableController.h"
#include "game/combat/enemies/Enemy.h"

namespace Veskar::Mirel::Game::Autobot {
namespace {

using Components::Objectives::ObjectiveUnitWithHealth;

bool IsThere(const Ref<Transform>& place) {
    return place && place->GetObject().IsActive();
}

std::optional<Vector3> Nearest(const std::vector<Ref<Transform>>& places, Vector3 hero,
                               std::optional<Vector3> nearest = std::nullopt) {
    for (const Ref<Transform>& place : places) {
        if (!IsThere(place)) continue;
        const Vector3 position = place->Position();
        // The nearest from another list can be handed in, so that searches chain; on a tie it
        // stays.
        if (!nearest || SquaredDistance(position, hero) < SquaredDistance(*nearest, hero)) nearest = position;
    }
    return nearest;
}

}  // namespace

void Surroundings::Scan() {
    for (Places* places : {&_enemies, &_objectiveUnits, &_objectives, &_loot, &_experience, &_beacons}) places->clear();

    for (PoolItem* item : Scenes::FindComponents<PoolItem>()) {
        // Tied to this use of the item, so that one which returns to the pool and comes out again
        // is not taken for it.
        const Ref<Transform> place(&item->GetTransform(), item->ThisUse());
        if (item->GetComponent<Enemy>()) {
            _enemies.push_back(place);
        } else if (item->GetComponent<DroppableController>()) {
            (item->GetComponent<Experience>() ? _experience : _loot).push_back(place);
            if (item->GetComponent<SquadZoneSpawner>()) _beacons.push_back(place);
        } else if (item->GetComponent<Objective>()) {
            _objectives.push_back(place);
            for (auto* unit : item->GetObject().GetComponentsInChildren<ObjectiveUnitWithHealth>())
                _objectiveUnits.emplace_back(unit->GetTransform());
        }
    }
}

std::span<const Vector3> Surroundings::EnemiesWithin(Vector3 hero, float distance) {
    // A member, so that the returned span still has its contents after the call; the next call
    // overwrites them.
    _nearEnemies.clear();
    for (const Ref<Transform>& enemy : _enemies)
        if (IsThere(enemy) && SquaredDistance(enemy->Position(), hero) < Square(distance))
            _nearEnemies.push_back(enemy->Position());
    return _nearEnemies;
}

std::optional<Vector3> Surroundings::Target(Vector3 hero) const {
    for (const Places* places : {&_objectives, &_loot, &_experience})
        if (const std::optional<Vector3> target = Nearest(*places, hero)) return target;
    return std::nullopt;
}

std::optional<Vector3> Surroundings::NearestObjective(Vector3 hero) const {
    return Nearest(_objectives, hero);
}

std::optional<Vector3> Surroundings::BestDrop(Vector3 hero, float detour) const {
    const std::optional<Vector3> loot = Nearest(_loot, hero);
    // With a detour of 10, loot at 8 wins over experience at 1; loot at 15 loses to experience at
    // 12, but wins if that is at 20.
    return loot && Distance(*loot, hero) < detour ? loot : Nearest(_experience, hero, loot);
}

std::optional<Vector3> Surroundings::NearestBeacon(Vector3 hero) const {
    const auto* squad = AppService<SquadService>();
    return squad && squad->IsThereSpace() ? Nearest(_beacons, hero) : std::nullopt;
}

std::optional<Vector3> Surroundings::NearestEnemy(Vector3 hero) const {
    // An enemy at 6 metres starts the search, and a unit at 4 replaces it; without enemies the
    // units alone decide.
    return Nearest(_objectiveUnits, hero, Nearest(_enemies, hero));
}

}  // namespace Veskar::Mirel::Game::Autobot
