/*
 * Runs ground whose chunks have fixed places, either a group of them or just one. A group makes
 * all its references at the start, then looks each frame whether the hero has moved far enough for
 * a new pass over them; a chunk is copied when it first comes within reach. The single chunk is
 * shown at once and needs no work per frame. Both leave the choice of a squad slot to
 * NearestFreeSlot.
 */
#include "game/arena/ground/CustomChunkControllers.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/arena/ground/ArenaTypeData.h"

namespace Veskar::Mirel::Game::ChunkSystem {

void GroupChunkController::Initialise(Ref<Transform> player, const GroupChunkControllerData& data,
                                      ISquadActionService* actionsService) {
    ChunkController::Initialise(player, data, actionsService);
    _data = &data;
    if (data.SpawnBehaviour != ChunkSystemSpawnBehaviour::SpawnEntireMap) return;

    for (const auto& [chunk, position] : data.GroupChunks)
        if (chunk) _chunkMap.emplace_back(*chunk, position, data.ChunkSize, GetTransform());
    UpdateVisibility();
}

void GroupChunkController::OnFrame() {
    if (!HasPlayer()) return;

    // Measured from the last pass and not the last frame, so slow steps add up. With a tolerance
    // of 3, the pass comes once the squared distance is over 9.
    const float tolerance = _data->PlayerMovementToleranceToTriggerActivationChecks;
    if (SquaredDistance(LocalPlayerPosition(), _playerPositionAtLastActivationCheck) > tolerance * tolerance)
        UpdateVisibility();
}

void GroupChunkController::UpdateVisibility() {
    const Vector3 player = LocalPlayerPosition();
    const float reach = _data->ChunkActivationDistance;
    for (InstancedChunkReference& chunk : _chunkMap)
        SetShown(chunk, SquaredDistance(player, chunk.Position()) < reach * reach);
    _playerPositionAtLastActivationCheck = player;
}

Vector3 GroupChunkController::GetEmptyChunk(float minDistance) {
    ClearingSearch search{LocalPlayerPosition(), minDistance};
    for (InstancedChunkReference& chunk : _chunkMap) search.Consider(chunk);
    return Clear(search);
}

Vector3 GroupChunkController::GetPositionForSquadSpawn(Vector3 playerPosition, Vector3 chunkPosition, float minDistance,
                                                       std::span<const Vector3> activeSquadSpawnLocations) {
    const ChunkReference* chunk = ChunkAt(chunkPosition);
    if (!chunk) {
        Log::Error(Format("Unable to find InstancedChunkReference for position: {0} => {1}, {2}", chunkPosition,
                          _data->ChunkSize.x, _data->ChunkSize.y),
                   this);
        return {};
    }
    // A chunk that has never been within reach has no copy and gives the zero vector; one that is
    // merely hidden keeps its copy and is still searched.
    if (!chunk->GetChunk()) return {};
    return NearestFreeSlot(*chunk, chunkPosition.y, playerPosition, minDistance, activeSquadSpawnLocations);
}

ChunkReference* GroupChunkController::ChunkAt(Vector3 worldPosition) {
    for (InstancedChunkReference& chunk : _chunkMap)
        if (chunk.ContainsWorldPosition(worldPosition)) return &chunk;
    return nullptr;
}

void SingleChunkController::Initialise(Ref<Transform> player, const SingleChunkControllerData& data,
                                       ISquadActionService* actionsService) {
    ChunkController::Initialise(player, data, actionsService);
    _size = {data.ChunkWidth, data.ChunkHeight};
    if (data.SpawnBehaviour != ChunkSystemSpawnBehaviour::SpawnEntireMap || !data.Chunk) return;

    SetShown(_chunk.emplace(*data.Chunk, Vector3::Zero(), _size, GetTransform()), true);
}

// The distance is ignored, as there is no other chunk to choose.
Vector3 SingleChunkController::GetEmptyChunk(float) {
    if (!_chunk) return Clear({});

    // This only warns, so the middle returned may still have props on it.
    _chunk->SetToUseNoProps();
    return _chunk->WorldPosition();
}

Vector3 SingleChunkController::ValidateDropSpawnAgainstChunk(Vector3 suggested, float spawnRadius,
                                                             const GameplaySequencing::IArenaTypeData* arenaType) {
    if (!_chunk) return suggested;

    const Walls walls = arenaType ? arenaType->GetWalls() : Walls();
    // The smaller extent counts on each axis: a chunk of 40 by 40 within walls of 30 by 50 leaves
    // 30 by 40, so x runs from -15 to 15.
    const Vector3 size = Min(Vector3::FromXZ(_size), walls.Inside().Size());
    // The box has no height, so the point is flattened, or its own height would put it outside.
    const Vector3 place = _chunk->ToChunk(suggested).Flat();
    Chunk& ground = _chunk->GetTemplate();
    if (Bounds::FromSize({}, size).Contains(place) && ground.IsValidSpawnPositionWithinChunk(place, spawnRadius))
        return suggested;
    return _chunk->ToWorld(ground.GetValidSpawnPosition(size.x, size.z, spawnRadius));
}

Vector3 SingleChunkController::GetPositionForSquadSpawn(Vector3 playerPosition, Vector3, float minDistance,
                                                        std::span<const Vector3> activeSquadSpawnLocations) {
    if (!_chunk) return {};
    // The chunk's own height stands in for that of the position passed in, which is not used.
    return NearestFreeSlot(*_chunk, _chunk->WorldPosition().y, playerPosition, minDistance, activeSquadSpawnLocations);
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
