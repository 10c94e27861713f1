#pragma once

#include <optional>
#include <vector>

#include "game/arena/ground/ChunkController.h"
#include "game/arena/ground/ChunkControllerData.h"
#include "game/arena/ground/ChunkPool.h"
#include "game/arena/ground/ChunkReference.h"

namespace Veskar::Mirel::Game::ChunkSystem {

/// A large grid, of which only the chunks near the hero are in the scene. They first show when the component starts.
class RandomChunkController final : public ChunkController {
public:
    void Initialise(Ref<Transform> player, const RandomChunkControllerData& data, ISquadActionService* actionsService);

    /// Column by column from the left, each from the top down.
    const std::vector<PooledChunkReference>& AllChunkReferences() const { return _allChunkReferences; }

    Vector3 GetEmptyChunk(float minDistance) override;

    void OnStart() override { UpdateVisibility(); }
    void OnFrame() override;

private:
    ChunkReference* ChunkAt(Vector3 worldPosition) override;

    void LayGrid(const ChunkData& chunks);
    void BuildLocalMap(Vector3 around);
    void UpdateVisibility();

    const RandomChunkControllerData* _controllerData = nullptr;
    std::optional<ChunkPool> _chunkPool;
    std::vector<PooledChunkReference> _allChunkReferences;
    std::vector<PooledChunkReference*> _localMap;  // those near enough to be worth checking
    Vector3 _playerPositionAtLastActivationCheck;
    Vector3 _playerPositionWhenLocalChunkMapCreated;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem
