#pragma once

// Enemies without an arena's timeline: a crowd that never runs out, and flights that cross it.

#include <functional>
#include <vector>

#include "game/combat/drops/StaticDrop.h"
#include "game/combat/enemies/EnemySpawner.h"
#include "game/combat/enemies/data/EnemyPhaseData.h"

namespace Veskar::Mirel::Game::Range {

struct CrowdShare {
    Enemies::EnemyData* Enemy = nullptr;
    int Count = 0;
    float ArrivalsPerSecond = 1000;  // how quickly the fallen are replaced
    std::vector<StaticDrop> Drops;

    ORVANE_MEMBERS(CrowdShare, (), Enemy, Count, ArrivalsPerSecond, Drops)
};

/// Keeps each kind at its count. It allocates nothing once it is made.
class Crowd {
public:
    using Place = std::function<Vector3()>;

    /// All three outlive it.
    Crowd(const std::vector<CrowdShare>& shares, EnemySpawner& spawner, Enemies::ICullingRequester& culling);

    /// All who are missing, at once.
    void Fill(const Place& place);
    /// Those who arrive in that time.
    void Replenish(float seconds, const Place& place);

private:
    struct Kind {
        const CrowdShare& Share;
        std::vector<Ref<Enemy>> Members;  // none where one has fallen
        float Due = 0;                    // arrivals, and the part of one
    };

    void Bring(Kind& kind, int atMost, const Place& place);

    std::vector<Kind> _kinds;
    EnemySpawner& _spawner;
    Enemies::ICullingRequester& _culling;
};

/// A wedge of flock members.
struct FlightData {
    /// Its tip starts at `from`, and all fly along the level unit vector `heading`.
    void Launch(Vector3 from, Vector3 heading, EnemySpawner& spawner, Enemies::ICullingRequester& culling) const;

    Enemies::EnemyData* Enemy = nullptr;
    int Count = 7;
    float Spacing = 1;   // metres from one rank to the next, backwards and sideways
    float Interval = 5;  // seconds from one flight to the next
    std::vector<StaticDrop> Drops;

    ORVANE_MEMBERS(FlightData, (), Enemy, Count, Spacing, Interval, Drops)
};

}  // namespace Veskar::Mirel::Game::Range
