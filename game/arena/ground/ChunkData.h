#pragma once

#include <vector>

#include "game/arena/ground/Chunk.h"

namespace Veskar::Mirel::Game::ChunkSystem {

/// The chunk templates from which a random grid is laid. They are told apart by the names of their roots.
struct ChunkData : Asset {
    using ChunkList = std::vector<Ref<Chunk>>;

    ChunkList Chunks;
    ChunkList ChunksWithNoProps;  ///< one for each pattern of paths, for objectives to stand on
    bool HasDesignatedStartChunks = false;
    ChunkList DesignatedStartingAreaChunks;  ///< for the middle of the grid
    float ChunkWidth = 0;                    ///< along x
    float ChunkHeight = 0;                   ///< along z

    /// Those of all three lists. Some may be null or come twice.
    ChunkList AllChunks() const;

    /// All draws give null for an empty list.
    Chunk* GetRandomChunk() const;
    /// One whose paths at the top and on the left are just these. If none fits: an error, and any of the list.
    Chunk* GetRandomChunk(bool requirePathOnTopSide, bool requirePathOnLeftSide) const;
    Chunk* GetRandomDesignatedStartChunk(bool requirePathOnTopSide, bool requirePathOnLeftSide) const;

    /// The first that has just these paths; null if there is none.
    Chunk* GetChunkWithNoProps(const ChunkPathConnections& connections) const;

    /// For whoever authors the asset: logs each chunk that has no variant without props, which makes it fail, and each
    /// pair of paths at the top and on the left that no start chunk offers.
    bool CheckValidation() const;
    /// Validates. Ground without any paths needs no start chunks that have some.
    void OnLoaded() override;

    ORVANE_MEMBERS(ChunkData, (Asset), Chunks, ChunksWithNoProps, HasDesignatedStartChunks,
                   DesignatedStartingAreaChunks, ChunkWidth, ChunkHeight)

private:
    bool CheckNoPropsVariants() const;
    Chunk* GetRandomChunkWithEdgeRequirements(const ChunkList& chunks, bool top, bool left) const;
    void FlagNoMatchingMatchingConnection(bool top, bool left) const;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem
