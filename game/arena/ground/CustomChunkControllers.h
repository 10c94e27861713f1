#pragma once

// The two controllers of ground that is placed by hand. Their chunks are made once and cannot be cleared of props.

#include <optional>
#include <vector>

#include "game/arena/ground/ChunkController.h"
#include "game/arena/ground/ChunkControllerData.h"
#include "game/arena/ground/ChunkReference.h"

namespace Veskar::Mirel::Game::ChunkSystem {

/// Shows those chunks of a group that are near the hero.
class GroupChunkController final : public ChunkController {
public:
    void Initialise(Ref<Transform> player, const GroupChunkControllerData& data, ISquadActionService* actionsService);

    Vector3 GetEmptyChunk(float minDistance) override;
    Vector3 GetPositionForSquadSpawn(Vector3 playerPosition, Vector3 chunkPosition, float minDistance,
                                     std::span<const Vector3> activeSquadSpawnLocations) override;

    void OnFrame() override;

private:
    ChunkReference* ChunkAt(Vector3 worldPosition) override;
    void UpdateVisibility();

    const GroupChunkControllerData* _data = nullptr;
    std::vector<InstancedChunkReference> _chunkMap;
    Vector3 _playerPositionAtLastActivationCheck;
};

/// One chunk, always shown.
class SingleChunkController final : public ChunkController {
public:
    void Initialise(Ref<Transform> player, const SingleChunkControllerData& data, ISquadActionService* actionsService);

    Vector3 GetEmptyChunk(float minDistance) override;
    Vector3 ValidateDropSpawnAgainstChunk(Vector3 suggested, float spawnRadius,
                                          const GameplaySequencing::IArenaTypeData* arenaType) override;
    Vector3 GetPositionForSquadSpawn(Vector3 playerPosition, Vector3 chunkPosition, float minDistance,
                                     std::span<const Vector3> activeSquadSpawnLocations) override;

private:
    ChunkReference* ChunkAt(Vector3) override { return _chunk ? &*_chunk : nullptr; }

    Vector2 _size;
    std::optional<InstancedChunkReference> _chunk;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem
