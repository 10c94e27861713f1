/*
 * Answers where things lie on a chunk and where something can be placed among its props. The first
 * question about slots or colliders gathers them from the children and keeps the lists; later ones
 * reuse them. A spawn search draws random points and checks each against the kept colliders, with
 * positions in the chunk's own frame.
 */
#include "game/arena/ground/Chunk.h"

#include <algorithm>

#include "engine/base/Casts.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/physics/Collider.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

constexpr int k_maxLoopCounter = 10;

/// A rough test, which ignores how the collider is turned and where its centre lies.
bool Covers(const Collider& collider, Vector3 offset, float spawnRadius) {
    const Vector3 scale = collider.GetTransform().LocalScale();
    if (const auto* box = As<BoxCollider>(&collider))
        return Bounds::FromSize({}, Scaled(scale, box->Size()) + Vector3::One() * spawnRadius).Contains(offset);

    // The larger ground scale sets the reach: a radius of 0.5 with scales 2 and 1, and a spawn
    // radius of 1, reaches 0.5 * 2 + 1 = 2.
    const auto reaches = [&](float radius) {
        return offset.Length() <= radius * std::max(scale.x, scale.z) + spawnRadius;
    };
    if (const auto* capsule = As<CapsuleCollider>(&collider)) return reaches(capsule->Radius());
    if (const auto* sphere = As<SphereCollider>(&collider)) return reaches(sphere->Radius());
    // Any other shape blocks nothing.
    return false;
}

template <class T>
std::vector<Ref<T>> AllBelow(const SceneObject& root) {
    std::vector<Ref<T>> found;
    root.ForEachComponentInChildren<T>(Include::Active, [&](T& component) { found.emplace_back(&component); });
    return found;
}

}  // namespace

bool ChunkPathConnections::DoesRequirePathOnEdge(Edge edge) const {
    switch (edge) {
        case Edge::Top: return pathOnTop;
        case Edge::Bottom: return pathOnBottom;
        case Edge::Right: return pathOnRight;
        case Edge::Left: return pathOnLeft;
    }
    return false;
}

Vector3 Chunk::PositionOf(const Component& part) const {
    // Going through world space takes in every parent between the part and the chunk.
    return GetTransform().PointToLocal(part.GetTransform().Position());
}

bool Chunk::IsValidSpawnPositionWithinChunk(Vector3 localPosition, float colliderRadius) {
    // The kept list may hold props destroyed since, so empty refs are skipped.
    return std::ranges::none_of(Collected().Colliders, [&](const Ref<Collider>& collider) {
        return collider && Covers(*collider, localPosition - PositionOf(*collider), colliderRadius);
    });
}

Vector3 Chunk::GetValidSpawnPosition(float chunkWidth, float chunkHeight, float spawnRadius) {
    Vector3 position;
    for (int attempt = 0; attempt < k_maxLoopCounter; ++attempt) {
        // Dropping y puts the point inside the ellipse that fits the chunk, so corners are never
        // drawn. In a chunk of 20 by 10, the direction (0.6, 0, 0.8) gives (6, 0, 4).
        position = Scaled(Random::OnUnitSphere(), {chunkWidth / 2, 0, chunkHeight / 2});
        if (IsValidSpawnPositionWithinChunk(position, spawnRadius)) break;
    }
    return position;
}

void Chunk::FlagNoMatchingNoPropsChunkError(std::string_view chunkDataName) const {
    Log::Error(Format("<color=orange>ChunkData error: '{0}' -> Cannot find a NoProps chunk with the same matching "
                      "connections for '{1}' -> B:{2} L:{3} R:{4} T:{5}</color>",
                      chunkDataName, Name(), _connections.pathOnBottom, _connections.pathOnLeft,
                      _connections.pathOnRight, _connections.pathOnTop),
               this);
}

const Chunk::Parts& Chunk::Collected() {
    // Children added after the first call are not seen.
    if (_parts.AreCollected) return _parts;

    const SceneObject& root = GetObject();
    _parts = {true, AllBelow<ActionSlot>(root), AllBelow<SquadSpawnSlot>(root), AllBelow<Collider>(root)};
    // The floor lies under every point, so keeping it could rule out the whole chunk.
    std::erase_if(_parts.Colliders, [&](const Ref<Collider>& collider) { return &collider->GetObject() == &root; });
    return _parts;
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
