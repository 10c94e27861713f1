#pragma once

// What the rest of an arena may ask of its ground. All positions are those of the world.

#include <span>

#include "engine/base/Vector.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
struct IArenaTypeData;
}

namespace Veskar::Mirel::Game::ChunkSystem {

struct IEmptyChunkProvider {
    virtual ~IEmptyChunkProvider() = default;

    /// Clears the nearest chunk that lies at least `minDistance` from the hero of its props, and gives its middle. Only
    /// a random grid can clear one, other grounds warn. If there is none: an error and the zero vector.
    virtual Vector3 GetEmptyChunk(float minDistance) = 0;
};

struct IChunkController : IEmptyChunkProvider {
    /// `suggested`, or another point of its chunk if a prop stands there. A single chunk has room for drops only within
    /// the walls of `arenaType`, which may be null.
    virtual Vector3 ValidateDropSpawnAgainstChunk(Vector3 suggested, float spawnRadius,
                                                  const GameplaySequencing::IArenaTypeData* arenaType) = 0;

    /// Among the squad spawn slots of the chunk at `chunkPosition`, the nearest to the hero that is farther from him
    /// than `minDistance` and not taken. The zero vector if there is none.
    virtual Vector3 GetPositionForSquadSpawn(Vector3 playerPosition, Vector3 chunkPosition, float minDistance,
                                             std::span<const Vector3> activeSquadSpawnLocations) = 0;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem

namespace Veskar::Mirel::Game {
using ChunkSystem::IChunkController;
using ChunkSystem::IEmptyChunkProvider;
}  // namespace Veskar::Mirel::Game
