/*
 * Prices a ring of directions around the wish and turns the heading towards the cheapest. Steer
 * first gathers the obstacles and enemies in reach, which the pricing then reads, and last limits
 * the turn. Heading and last turn carry over between calls, so an answer depends on those before
 * it.
 */
#include "qa/autoplayer/Footwork.h"

#include "engine/physics/Physics.h"

namespace Veskar::Mirel::Game::Autobot {
namespace {

constexpr int k_directions = 24;
constexpr float k_sharpestTurn = 60;  // degrees from one choice to the next
constexpr float k_turnGain = 20;      // by how much a turn may exceed the last one
constexpr float k_steadiness = 0.8f;  // what leaving his heading costs, beside 1 for leaving the wish

constexpr float k_probes[] = {0.5f, 1.25f, 2};  // metres ahead
constexpr float k_probeHeight = 0.5f;
constexpr float k_bodyRadius = 0.55f;
constexpr float k_obstacleCost = 800;  // at one metre

constexpr float k_lookAhead = 4;
constexpr float k_berth = 1.8f;  // metres to keep from an enemy in passing
constexpr float k_enemyCost = 400;

}  // namespace

Vector2 Footwork::Steer(Vector3 hero, Vector2 wish, std::span<const Vector3> enemies) {
    // Standing still forgets heading and turn, so the next wish is taken up at once, with no limit
    // on the turn.
    if (wish.IsZero()) {
        _lastTurn = 0;
        return _heading = wish;
    }

    LookAround(hero, enemies);
    const Vector2 way = EasiestWay(hero, wish);
    if (_heading.IsZero()) return _heading = way;

    // A turn gathers pace, and can be ended at once.
    _lastTurn = Clamp(SignedAngle(_heading, way), std::max(std::min(_lastTurn, 0.f) - k_turnGain, -k_sharpestTurn),
                      std::min(std::max(_lastTurn, 0.f) + k_turnGain, k_sharpestTurn));
    // On open ground a right angle is thus turned in steps of 20, 40 and 30 degrees. After a turn
    // of 40 one way, the next may go back by 20 at most.
    return _heading = Rotated(_heading, _lastTurn).Normalised();
}

void Footwork::LookAround(Vector3 hero, std::span<const Vector3> enemies) {
    Physics::CollectCollidersInSphere(hero, k_lookAhead, LayerMask::Named({"Obstacle"}), _obstacles);
    std::erase_if(_obstacles, [](const Collider* collider) { return collider->IsTrigger(); });

    _waysToEnemies.clear();
    for (const Vector3 enemy : enemies)
        if (SquaredDistance(enemy, hero) < Square(k_lookAhead)) _waysToEnemies.push_back((enemy - hero).XZ());
}

Vector2 Footwork::EasiestWay(Vector3 hero, Vector2 wish) const {
    Vector2 easiest = wish;
    float leastCost = Infinity;
    for (int index = 0; index < k_directions; ++index) {
        const Vector2 direction = Rotated(wish, 360.f * index / k_directions);
        float cost = Angle(direction, wish) + k_steadiness * Angle(direction, _heading);
        // Hindrance only adds, so a direction that is already too dear skips the look at
        // obstacles.
        if (cost < leastCost) cost += Hindrance(hero, direction);
        if (cost >= leastCost) continue;
        easiest = direction;
        leastCost = cost;
    }
    return easiest;
}

float Footwork::Hindrance(Vector3 hero, Vector2 direction) const {
    float cost = 0;
    for (const Vector2 way : _waysToEnemies) {
        if (Dot(direction, way) <= 0) continue;
        // With a direction of length 1 the cross product is the metres by which he would pass:
        // dead ahead at 2 m costs 400 * 1 * 0.5 = 200, and 1.8 m aside costs nothing.
        const float inTheWay = Clamp01(1 - std::abs(Cross(direction, way)) / k_berth);
        cost += k_enemyCost * inTheWay * (1 - way.Length() / k_lookAhead);
    }
    // Nearest probe first, so the first touch is also the dearest: 1600 at 0.5 m, 640 at 1.25 m,
    // 400 at 2 m.
    for (const float ahead : k_probes) {
        const Vector3 probe = hero + Vector3::FromXZ(direction * ahead, k_probeHeight);
        for (const Collider* obstacle : _obstacles)
            if (Distance(obstacle->ClosestPoint(probe), probe) < k_bodyRadius) return cost + k_obstacleCost / ahead;
    }
    return cost;
}

}  // namespace Veskar::Mirel::Game::Autobot
