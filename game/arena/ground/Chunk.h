#pragma once

// One rectangular piece of ground with its props and slots. The component sits on the root of a chunk's template, and
// the template answers every question as its copies do. Positions here are in the chunk's own frame.

#include <string_view>
#include <vector>

#include "game/arena/ground/Slots.h"

namespace Orvane {
class Collider;
}

namespace Veskar::Mirel::Game::ChunkSystem {

enum class Edge { Top, Bottom, Right, Left };

/// The edges that a chunk's path reaches. Neighbours agree on the edge they share.
struct ChunkPathConnections {
    bool pathOnLeft = false;
    bool pathOnRight = false;
    bool pathOnTop = false;
    bool pathOnBottom = false;

    bool DoesRequirePathOnEdge(Edge edge) const;
    bool Matches(const ChunkPathConnections& other) const { return *this == other; }
    bool operator==(const ChunkPathConnections&) const = default;

    ORVANE_MEMBERS(ChunkPathConnections, (), pathOnLeft, pathOnRight, pathOnTop, pathOnBottom)
};

class Chunk final : public Component {
public:
    const ChunkPathConnections& Connections() const { return _connections; }
    void SetConnections(const ChunkPathConnections& connections) { _connections = connections; }

    const std::vector<Ref<ActionSlot>>& ActionSlots() { return Collected().ActionSlots; }
    const std::vector<Ref<SquadSpawnSlot>>& SquadSpawnSlots() { return Collected().SquadSpawnSlots; }

    /// Of something at any depth below the chunk.
    Vector3 PositionOf(const Component& part) const;

    /// Whether no prop stands there. A collider on the root is the floor, not a prop.
    bool IsValidSpawnPositionWithinChunk(Vector3 localPosition, float colliderRadius);
    /// A random point that is free of props, or else the last of ten that were not.
    Vector3 GetValidSpawnPosition(float chunkWidth, float chunkHeight, float spawnRadius);

    void FlagNoMatchingNoPropsChunkError(std::string_view chunkDataName) const;

private:
    struct Parts {
        bool AreCollected = false;
        std::vector<Ref<ActionSlot>> ActionSlots;
        std::vector<Ref<SquadSpawnSlot>> SquadSpawnSlots;
        std::vector<Ref<Collider>> Colliders;
    };

    const Parts& Collected();

    ChunkPathConnections _connections;
    Parts _parts;

    ORVANE_MEMBERS(Chunk, (), _connections)
};

}  // namespace Veskar::Mirel::Game::ChunkSystem

namespace Veskar::Mirel::Game {
using ChunkSystem::Chunk;
}
