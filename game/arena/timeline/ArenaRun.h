#pragma once

#include "game/arena/ground/IChunkController.h"
#include "game/arena/ground/ISquadActionService.h"
#include "game/arena/timeline/Neighbours.h"
#include "game/arena/timeline/data/ArenaData.h"
#include "game/combat/enemies/EnemySpawner.h"
#include "game/common/indicators/IIndicatorService.h"
#include "game/common/toasts/ToastTrigger.h"

namespace Veskar::Mirel::Game::GameplaySequencing {

/// What one run is played with. All of it lasts for as long as the sequencer is in play.
struct ArenaRun {
    ArenaData* Arena = nullptr;
    int StartingWaveIndex = 0;  // the item of the timeline to begin with
    IPoolingService* Pooling = nullptr;
    EnemySpawner* Spawner = nullptr;
    EnemiesContainerData* Enemies = nullptr;
    ToastTrigger* Toasts = nullptr;

    // A run can do without any of these.
    IIndicatorService* Indicators = nullptr;
    IToastParentProvider* ToastParent = nullptr;
    IChunkController* Chunks = nullptr;
    ISquadActionService* Actions = nullptr;
    IArenaSquad* Squad = nullptr;  // without one there are no beacons
    ISequenceTelemetry* Telemetry = nullptr;
};

}  // namespace Veskar::Mirel::Game::GameplaySequencing

namespace Veskar::Mirel::Game {
using GameplaySequencing::ArenaRun;
}
