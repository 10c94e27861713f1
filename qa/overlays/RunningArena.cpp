/*
 * Looks up the parts of a run afresh on each call, with an initialised sequencer as the gate that
 * both the hero and the squad must pass.
 */
#include "qa/overlays/RunningArena.h"

#include "engine/scene/Scenes.h"
#include "framework/flow/mono/AppMono.h"

namespace Veskar::Mirel::Game::QA::RunningArena {

GameplaySequencer* Sequencer() {
    auto* sequencer = Scenes::FindComponent<GameplaySequencer>();
    return sequencer && sequencer->IsInitialised() ? sequencer : nullptr;
}

Player* Hero() {
    return Sequencer() ? Scenes::FindComponent<Player>() : nullptr;
}

SquadService* Squad() {
    return Sequencer() ? AppService<SquadService>() : nullptr;
}

}  // namespace Veskar::Mirel::Game::QA::RunningArena
