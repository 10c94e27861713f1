#pragma once

// What the automatic player knows of the arena: those that were there at its last look, each at its present place. One
// that has gone back to its pool since is no longer counted.

#include <optional>
#include <span>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Autobot {

class Surroundings {
public:
    /// Walks the scene once.
    void Scan();

    /// The units of objectives are no threat, and are left out. Good until the next call.
    std::span<const Vector3> EnemiesWithin(Vector3 hero, float distance);
    /// The nearest objective; else the nearest drop that is not experience; else the nearest drop.
    std::optional<Vector3> Target(Vector3 hero) const;
    std::optional<Vector3> NearestObjective(Vector3 hero) const;
    /// The nearest drop that is not experience, unless it is beyond `detour` and there is experience.
    std::optional<Vector3> BestDrop(Vector3 hero, float detour) const;
    /// None while the squad has no room.
    std::optional<Vector3> NearestBeacon(Vector3 hero) const;
    /// Here the units of objectives count too.
    std::optional<Vector3> NearestEnemy(Vector3 hero) const;

private:
    using Places = std::vector<Ref<Transform>>;

    Places _enemies;
    Places _objectiveUnits;
    Places _objectives;
    Places _loot;
    Places _experience;
    Places _beacons;  // they are among the loot too
    std::vector<Vector3> _nearEnemies;
};

}  // namespace Veskar::Mirel::Game::Autobot
