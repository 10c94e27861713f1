#pragma once

// Waits for the packs that everything needs, and goes on to the save. It is for a build that leaves those out; the
// start-up of this one does without it.

#include "game/shell/content/FSContentGateWait.h"
#include "game/shell/startup/StartupSceneServices.h"

namespace Veskar::Mirel::Game {

class FSAwaitContent final : public Veskar::Game::FSContentGateWait {
public:
    explicit FSAwaitContent(const StartupSceneServices& services);
};

}  // namespace Veskar::Mirel::Game
