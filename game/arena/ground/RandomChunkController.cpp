/*
 * Lays a grid of chunk templates whose paths meet, and borrows copies from a pool for the cells
 * near the hero. The whole grid is kept as references; a shorter list of pointers into it, rebuilt
 * when the hero has gone far enough, spares each check a walk over all cells. The grid must
 * therefore be complete before that list is built, and is not added to afterwards.
 */
#include "game/arena/ground/RandomChunkController.h"

#include <set>

#include "engine/base/Log.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

bool IsNearer(Vector3 a, Vector3 b, float distance) {
    return SquaredDistance(a, b) < distance * distance;
}

bool IsFarther(Vector3 a, Vector3 b, float distance) {
    return SquaredDistance(a, b) > distance * distance;
}

}  // namespace

void RandomChunkController::Initialise(Ref<Transform> player, const RandomChunkControllerData& data,
                                       ISquadActionService* actionsService) {
    ChunkController::Initialise(player, data, actionsService);
    _controllerData = &data;
    if (!data.ChunkData || data.ChunkData->Chunks.empty()) {
        Log::Error(data.Name() + " has no chunks to lay", this);
        return;
    }
    _chunkPool.emplace(*data.ChunkData);
    if (data.SpawnBehaviour == ChunkSystemSpawnBehaviour::SpawnEntireMap) LayGrid(*data.ChunkData);
    BuildLocalMap(LocalPlayerPosition());
}

void RandomChunkController::LayGrid(const ChunkData& chunks) {
    const int width = _controllerData->WorldWidth, height = _controllerData->WorldHeight;
    if (width < 0 || height < 0) return;

    _allChunkReferences.reserve(static_cast<std::size_t>(width) * (height + 1));
    const Vector2 size{chunks.ChunkWidth, chunks.ChunkHeight};
    // Cells are laid column by column from the left, each from the top down, so the neighbours to
    // the left and above are already known. The first column starts with no paths from the left.
    std::vector<bool> pathFromLeft(height + 1);
    bool pathFromTop = false;  // runs on from the foot of one column to the head of the next
    std::set<const Chunk*> flagged;

    const auto choose = [&](int x, int y) {
        if (chunks.HasDesignatedStartChunks && x == width / 2 && y == height / 2)
            return chunks.GetRandomDesignatedStartChunk(pathFromTop, pathFromLeft[y]);
        // The first cell has no neighbours yet and is drawn freely.
        return x == 0 && y == height ? chunks.GetRandomChunk() : chunks.GetRandomChunk(pathFromTop, pathFromLeft[y]);
    };
    for (int x = 0; x < width; ++x) {
        for (int y = height; y >= 0; --y) {
            Chunk* chunk = choose(x, y);
            // A hole leaves both path records as they were, so the next cells join on to the last
            // chunk laid.
            if (!chunk) continue;

            const ChunkPathConnections& paths = chunk->Connections();
            Chunk* empty = chunks.GetChunkWithNoProps(paths);
            // A template can be drawn many times but is reported once. Its cells keep their props
            // when cleared.
            if (!empty && flagged.insert(chunk).second) chunk->FlagNoMatchingNoPropsChunkError(chunks.Name());

            // With width 4, height 4 and a size of 20, x runs from -40 to 20 and z from -40 to 40;
            // the middle cell, column 2 and row 2, lies at 0.
            const Vector3 position{size.x * (x - width * 0.5f), 0, size.y * (y - height * 0.5f)};
            _allChunkReferences.emplace_back(*chunk, empty, *_chunkPool, position, size, GetTransform());
            pathFromLeft[y] = paths.DoesRequirePathOnEdge(Edge::Right);
            pathFromTop = paths.DoesRequirePathOnEdge(Edge::Bottom);
        }
    }
}

void RandomChunkController::OnFrame() {
    if (HasPlayer() && IsFarther(LocalPlayerPosition(), _playerPositionAtLastActivationCheck,
                                 _controllerData->PlayerMovementToleranceToTriggerActivationChecks))
        UpdateVisibility();
}

void RandomChunkController::UpdateVisibility() {
    if (!_controllerData) return;

    const Vector3 player = LocalPlayerPosition();
    const auto showNearOnes = [&] {
        for (PooledChunkReference* chunk : _localMap)
            SetShown(*chunk, IsNearer(player, chunk->Position(), _controllerData->ChunkActivationDistance));
    };
    // The old list goes first: a cell that is about to drop out of it is hidden here, as passes
    // over the new list would not reach it.
    showNearOnes();
    _playerPositionAtLastActivationCheck = player;

    if (IsFarther(player, _playerPositionWhenLocalChunkMapCreated,
                  _controllerData->PlayerMovementToleranceToTriggerLocalChunkMapCreation)) {
        BuildLocalMap(player);
        showNearOnes();  // a hero who was set down far away has ground at once
    }
}

void RandomChunkController::BuildLocalMap(Vector3 around) {
    _localMap.clear();
    // Cells lie at height 0, so the hero's height must not count.
    for (PooledChunkReference& chunk : _allChunkReferences)
        if (IsNearer(around.Flat(), chunk.Position(), _controllerData->LocalChunkMapSize)) _localMap.push_back(&chunk);
    _playerPositionWhenLocalChunkMapCreated = around;
}

Vector3 RandomChunkController::GetEmptyChunk(float minDistance) {
    ClearingSearch search{LocalPlayerPosition(), minDistance};
    for (PooledChunkReference* chunk : _localMap) search.Consider(*chunk);
    if (!search.Found)
        for (PooledChunkReference& chunk : _allChunkReferences) search.Consider(chunk);
    return Clear(search);
}

ChunkReference* RandomChunkController::ChunkAt(Vector3 worldPosition) {
    // A point on a shared edge lies in two cells, and the first in laying order wins.
    for (PooledChunkReference* chunk : _localMap)
        if (chunk->ContainsWorldPosition(worldPosition)) return chunk;
    for (PooledChunkReference& chunk : _allChunkReferences)
        if (chunk.ContainsWorldPosition(worldPosition)) return &chunk;
    return nullptr;
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
