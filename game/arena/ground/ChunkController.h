#pragma once

// Lays the ground of an arena and keeps it under the hero. A controller lives on a scene object of its own for as long
// as the scene; its chunks lie in that object's frame. It offers the action slots of every chunk that it shows to the
// squad actions, and takes them back before the chunk goes.

#include <span>

#include "engine/scene/Component.h"
#include "game/arena/ground/IChunkController.h"

namespace Veskar::Mirel::Game {
struct ISquadActionService;
}

namespace Veskar::Mirel::Game::ChunkSystem {

class ChunkReference;
struct IChunkControllerData;

class ChunkController : public Component, public IChunkController {
public:
    Vector3 ValidateDropSpawnAgainstChunk(Vector3 suggested, float spawnRadius,
                                          const GameplaySequencing::IArenaTypeData* arenaType) override;
    Vector3 GetPositionForSquadSpawn(Vector3 playerPosition, Vector3 chunkPosition, float minDistance,
                                     std::span<const Vector3> activeSquadSpawnLocations) override;

protected:
    void Initialise(Ref<Transform> player, const IChunkControllerData& data, ISquadActionService* actionsService);

    /// Null where there is no ground.
    virtual ChunkReference* ChunkAt(Vector3 worldPosition) = 0;

    bool HasPlayer() const { return static_cast<bool>(_player); }
    /// In the frame of the chunks; where he was last seen once he is gone.
    Vector3 LocalPlayerPosition();

    void SetShown(ChunkReference& chunk, bool isShown);

    /// Looks for the nearest chunk with props that is far enough from the hero. A later one wins a tie.
    struct ClearingSearch {
        Vector3 From;
        float MinDistance = 0;
        ChunkReference* Found = nullptr;

        void Consider(ChunkReference& chunk);
    };
    /// Clears what the search has found, and gives its middle.
    Vector3 Clear(const ClearingSearch& search);

    /// Slots count as lying at `height`.
    static Vector3 NearestFreeSlot(const ChunkReference& chunk, float height, Vector3 playerPosition, float minDistance,
                                   std::span<const Vector3> taken);

private:
    Ref<Transform> _player;
    Vector3 _localPlayerPosition;
    ISquadActionService* _actionsService = nullptr;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem

namespace Veskar::Mirel::Game {
using ChunkSystem::ChunkController;
}
