#pragma once

// Turns the direction that the automatic player wants into one that a person would walk. On open ground that is the
// same one. Rocks, walls and single enemies are passed on the side that he has begun with, and a sharp turn is spread
// over a few choices, so that a wish that wavers does not shake him.

#include <span>
#include <vector>

#include "engine/physics/Collider.h"

namespace Veskar::Mirel::Game::Autobot {

class Footwork {
public:
    /// Once for each choice. `wish` and the answer have length 1, or are zero to stand still.
    Vector2 Steer(Vector3 hero, Vector2 wish, std::span<const Vector3> enemies);

private:
    void LookAround(Vector3 hero, std::span<const Vector3> enemies);
    Vector2 EasiestWay(Vector3 hero, Vector2 wish) const;
    /// Counted like degrees of detour: what he would rather go round than meet.
    float Hindrance(Vector3 hero, Vector2 direction) const;

    Vector2 _heading;
    float _lastTurn = 0;                // degrees, anticlockwise
    std::vector<Collider*> _obstacles;  // good for one choice only
    std::vector<Vector2> _waysToEnemies;
};

}  // namespace Veskar::Mirel::Game::Autobot
