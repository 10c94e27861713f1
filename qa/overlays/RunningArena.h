#pragma once

// How pages and overlays, which outlive scenes, reach the run. Each answer is null in any other scene, and in an arena
// until play has begun. Ask anew each time.

#include "game/arena/squad/SquadService.h"
#include "game/arena/timeline/GameplaySequencer.h"
#include "game/combat/hero/Player.h"

namespace Veskar::Mirel::Game::QA::RunningArena {

GameplaySequencer* Sequencer();
Player* Hero();
SquadService* Squad();

}  // namespace Veskar::Mirel::Game::QA::RunningArena
