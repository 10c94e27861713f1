#pragma once

#include "game/arena/ground/ChunkController.h"

namespace Veskar::Mirel::Game::ChunkSystem {

class ChunkControllerBuilder {
public:
    /// `actionsService` lasts as long as the ground is in play; null leaves all action slots empty.
    ChunkControllerBuilder(Ref<Transform> player, ISquadActionService* actionsService)
        : _player(player), _actionsService(actionsService) {}

    /// Makes the controller for `data` on a new scene object. Throws for none, and for a class that it does not know.
    ChunkController& Build(const IChunkControllerData* data) const;

private:
    Ref<Transform> _player;
    ISquadActionService* _actionsService;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem

namespace Veskar::Mirel::Game {
using ChunkSystem::ChunkControllerBuilder;
}
