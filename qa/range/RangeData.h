#pragma once

#include "game/arena/ground/ChunkControllerData.h"
#include "game/common/stats/StatModifier.h"
#include "game/common/view/Fov.h"
#include "qa/range/Crowd.h"
#include "qa/range/Drills.h"

namespace Veskar::Mirel::Game::Range {

struct RangeData : Asset {
    std::vector<DrillData> Drills;
    std::vector<Stats::StatModifier> Modifiers;  // what a run's skills would have made of the hero by now
    float HealthPerSecond = 0;
    std::vector<CrowdShare> Crowd;
    FlightData Flight;
    DropData* Crate = nullptr;
    float CrateInterval = 5;  // seconds

    IChunkControllerData* Ground = nullptr;
    DynamicFovData Fov;
    // Beyond the view: enemies arrive between the first two, and are brought back from beyond the third.
    Vector2 InnerSpawnOffset;
    Vector2 OuterSpawnOffset;
    Vector2 PersistenceOffset;
    float StrollTurnRate = 0;  // degrees a second

    ORVANE_MEMBERS(RangeData, (Asset), Drills, Modifiers, HealthPerSecond, Crowd, Flight, Crate, CrateInterval, Ground,
                   Fov, InnerSpawnOffset, OuterSpawnOffset, PersistenceOffset, StrollTurnRate)
};

}  // namespace Veskar::Mirel::Game::Range
