/*
 * Keeps idle copies in a queue for each template name and lends them out; those on loan are not
 * recorded, so only ReleaseChunk brings one back.
 */
#include "game/arena/ground/ChunkPool.h"

#include "engine/base/Log.h"
#include "engine/scene/Copy.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

constexpr int k_initialPoolSize = 2;

}  // namespace

ChunkPool::ChunkPool(const ChunkData& data) {
    for (const Ref<Chunk>& chunk : data.AllChunks())
        if (chunk && !_kinds.contains(chunk->Name())) _kinds[chunk->Name()].Template = chunk;

    for (int pass = 0; pass < k_initialPoolSize; ++pass)
        for (auto& [name, kind] : _kinds) kind.Grow();
}

Chunk* ChunkPool::GetChunkByName(const std::string& name, SceneObject& parent, Vector3 localPosition) {
    Kind* kind = _kinds.Find(name);
    if (!kind) {
        Log::Error("Failed to find " + name + " chunk in Chunk Data");
        return nullptr;
    }
    // Growing first means that there is a copy at the front to take.
    if (kind->Idle.empty()) kind->Grow();
    Chunk& chunk = *kind->Idle.front();
    kind->Idle.erase(kind->Idle.begin());

    // The copy may still have the pose of its last place, so position and rotation are set before
    // it is shown.
    chunk.GetObject().SetParent(&parent, Keep::LocalPose);
    chunk.GetTransform().SetLocalPosition(localPosition);
    chunk.GetTransform().SetLocalRotation(Quaternion::Identity());
    chunk.GetObject().SetActive(true);
    return &chunk;
}

void ChunkPool::ReleaseChunk(const std::string& name, Chunk& chunk) {
    chunk.GetObject().SetActive(false);
    chunk.GetObject().SetParent(nullptr, Keep::LocalPose);
    // This must be the name the copy was fetched by, or a later call would hand it out as another
    // kind.
    _kinds[name].Idle.emplace_back(&chunk);
}

void ChunkPool::Kind::Grow() {
    Idle.emplace_back(&Instantiate(*Template, Placement{.Active = false}));
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
