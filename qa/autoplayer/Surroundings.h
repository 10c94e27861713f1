#pragma once

// What the automatic player knows of the arena: those that were there at its last look, each at its present place. One
// that has gone back to its pool since is no longer counted.

#include <optional>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace Veskar::Mirel::Game::Autobot {

class Surroundings {
public:
    /// Walks the scene once.
    void Scan();

    /// The middle of the enemies around the hero, if they are enough to run from.
    std::optional<Vector3> EvasionPoint(Vector3 hero) const;
    /// The nearest objective; else the nearest drop that is not experience; else the nearest drop.
    std::optional<Vector3> Target(Vector3 hero) const;
    /// Here the units of objectives count too.
    std::optional<Vector3> NearestEnemy(Vector3 hero) const;

private:
    using Places = std::vector<Ref<Transform>>;

    Places _enemies;
    Places _objectiveUnits;
    Places _objectives;
    Places _loot;
    Places _experience;
};

}  // namespace Veskar::Mirel::Game::Autobot
