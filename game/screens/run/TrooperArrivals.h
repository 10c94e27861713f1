#pragma once

// The troopers that an arena gives for nothing: the first comes a second into the run, each further one after a delay
// that is drawn from the arena's `DelayBetweenTroopers`.

#include <limits>
#include <vector>

#include "game/arena/timeline/data/ArenaData.h"

namespace Veskar::Mirel::Game {

class TrooperArrivals {
public:
    explicit TrooperArrivals(const ArenaData& arena);

    /// By so many seconds of play. Gives the one who is due now, else null.
    Squads::TrooperData* Advance(float deltaTime);

private:
    static constexpr float k_TrooperSpawn_Delay = 1;

    void DrawDelay();

    std::vector<Squads::TrooperData*> _troopers;
    Vector2 _delayBetweenTroopers;
    float _timer = 0;
    float _trooperSpawnTimer = std::numeric_limits<float>::max() / 2;  // the first waits for nobody
    float _randomizedOffset = 0;
    std::size_t _trooperIndex = 0;
};

}  // namespace Veskar::Mirel::Game
