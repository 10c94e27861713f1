/*
 * Draws templates for a random grid from the lists of an asset, and checks on loading that those
 * lists can serve it. Draws by edges share one filter that wants an exact match, and fall back to
 * a random entry after an error. The checks only log; nothing is removed or repaired.
 */
#include "game/arena/ground/ChunkData.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

// Both edges must agree exactly: asked for no path on top, a chunk that has one does not fit. Null
// entries never fit.
auto HasPaths(bool top, bool left) {
    return [=](const Ref<Chunk>& chunk) {
        return chunk && chunk->Connections().pathOnTop == top && chunk->Connections().pathOnLeft == left;
    };
}

// Null entries are not left out here, so a list that is not empty can still give null.
Chunk* AnyOf(const ChunkData::ChunkList& chunks) {
    return chunks.empty() ? nullptr : chunks[Random::Index(chunks.size())].Get();
}

}  // namespace

ChunkData::ChunkList ChunkData::AllChunks() const {
    ChunkList all = Chunks;
    // ChunkPool keeps the first template of each name, so an entry of Chunks wins over a namesake
    // in these lists.
    for (const ChunkList* others : {&ChunksWithNoProps, &DesignatedStartingAreaChunks})
        all.insert(all.end(), others->begin(), others->end());
    return all;
}

Chunk* ChunkData::GetRandomChunk() const {
    return AnyOf(Chunks);
}

Chunk* ChunkData::GetRandomChunk(bool requirePathOnTopSide, bool requirePathOnLeftSide) const {
    return GetRandomChunkWithEdgeRequirements(Chunks, requirePathOnTopSide, requirePathOnLeftSide);
}

Chunk* ChunkData::GetRandomDesignatedStartChunk(bool requirePathOnTopSide, bool requirePathOnLeftSide) const {
    return GetRandomChunkWithEdgeRequirements(DesignatedStartingAreaChunks, requirePathOnTopSide,
                                              requirePathOnLeftSide);
}

Chunk* ChunkData::GetRandomChunkWithEdgeRequirements(const ChunkList& chunks, bool top, bool left) const {
    const auto fits = HasPaths(top, left);
    // With three fits and a draw of 1, the first fit lowers it to 0 and the second is returned.
    // Chunks that do not fit leave the count alone.
    std::size_t toSkip = Random::Index(std::ranges::count_if(chunks, fits));
    for (const Ref<Chunk>& chunk : chunks)
        if (fits(chunk) && toSkip-- == 0) return chunk.Get();

    Log::Error(Format("{0}: no chunk has Connection Top: {1} and Connection Left: {2}", Name(), top, left), this);
    return AnyOf(chunks);
}

Chunk* ChunkData::GetChunkWithNoProps(const ChunkPathConnections& connections) const {
    for (const Ref<Chunk>& chunk : ChunksWithNoProps)
        if (chunk && chunk->Connections().Matches(connections)) return chunk.Get();
    return nullptr;
}

void ChunkData::OnLoaded() {
    const auto hasPath = [](const Ref<Chunk>& chunk) { return chunk && !chunk->Connections().Matches({}); };
    if (std::ranges::any_of(Chunks, hasPath))
        CheckValidation();
    else
        CheckNoPropsVariants();
}

bool ChunkData::CheckValidation() const {
    const bool isValid = CheckNoPropsVariants();
    if (!HasDesignatedStartChunks) return isValid;

    for (const bool left : {true, false})
        for (const bool top : {true, false})
            if (std::ranges::none_of(DesignatedStartingAreaChunks, HasPaths(top, left)))
                FlagNoMatchingMatchingConnection(top, left);
    return isValid;
}

bool ChunkData::CheckNoPropsVariants() const {
    bool isValid = true;
    const auto check = [&](const ChunkList& chunks) {
        for (const Ref<Chunk>& chunk : chunks) {
            // The loop runs on after a failure, so one load reports every chunk that lacks a
            // variant.
            if (!chunk || GetChunkWithNoProps(chunk->Connections())) continue;
            chunk->FlagNoMatchingNoPropsChunkError(Name());
            isValid = false;
        }
    };
    check(Chunks);
    // The grid draws from the start chunks only when this flag is set.
    if (HasDesignatedStartChunks) check(DesignatedStartingAreaChunks);
    return isValid;
}

void ChunkData::FlagNoMatchingMatchingConnection(bool top, bool left) const {
    Log::Error(
        Format("<color=orange> {0} </color> Cannot find a Starting Chunk with <color=orange> Connection Top: {1} "
               "</color> and <color=orange> Connection Left: {2}</color>",
               Name(), top, left),
        this);
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
