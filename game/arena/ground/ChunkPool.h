#pragma once

#include <string>
#include <vector>

#include "engine/base/OrderedMap.h"
#include "game/arena/ground/ChunkData.h"

namespace Veskar::Mirel::Game::ChunkSystem {

/// Copies of the templates of one `ChunkData`, by name. An idle copy is hidden and has no parent; none is ever
/// destroyed before the scene is.
class ChunkPool {
public:
    /// Makes two copies of each template.
    explicit ChunkPool(const ChunkData& data);

    /// Shows a copy at `localPosition` below `parent`. An unknown name gives an error and null.
    Chunk* GetChunkByName(const std::string& name, SceneObject& parent, Vector3 localPosition);
    void ReleaseChunk(const std::string& name, Chunk& chunk);

private:
    struct Kind {
        Ref<Chunk> Template;
        std::vector<Ref<Chunk>> Idle;

        void Grow();
    };

    OrderedMap<std::string, Kind> _kinds;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem
