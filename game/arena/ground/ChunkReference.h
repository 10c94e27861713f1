#pragma once

// One cell of the ground: where it lies and which template belongs there, whether or not a copy of that is shown.
// What a cell is asked about props and slots it asks its template, so the answers are the same near and far.

#include "game/arena/ground/Chunk.h"

namespace Veskar::Mirel::Game::ChunkSystem {

class ChunkPool;

class ChunkReference {
public:
    virtual ~ChunkReference() = default;

    /// Of its middle, in the frame of its parent.
    Vector3 Position() const { return _position; }
    Vector3 WorldPosition() const { return ToWorld({}); }
    Vector3 ToWorld(Vector3 inChunk) const { return _parent->PointToWorld(_position + inChunk); }
    Vector3 ToChunk(Vector3 inWorld) const { return _parent->PointToLocal(inWorld) - _position; }

    Chunk& GetTemplate() const { return *_template; }
    /// Its copy in the scene; null while it has none.
    Chunk* GetChunk() const { return _chunk.Get(); }

    bool IsEnabled() const { return _isEnabled; }
    virtual void SetEnabled(bool isEnabled) = 0;

    virtual bool HasNoProps() const = 0;
    /// There is no way back.
    virtual void SetToUseNoProps() = 0;

    virtual bool ContainsWorldPosition(Vector3 position) const = 0;
    /// `suggested` if it is free of props, or else a random point of the chunk. Both are points of the world.
    Vector3 GetValidSpawnPositionWithinChunk(Vector3 suggested, float spawnRadius) const;

protected:
    ChunkReference(Chunk& chunkTemplate, Vector3 position, Vector2 size, Transform& parent)
        : _template(&chunkTemplate), _parent(&parent), _position(position), _size(size) {}

    Ref<Chunk> _template;
    Ref<Chunk> _chunk;
    Ref<Transform> _parent;
    Vector3 _position;
    Vector2 _size;  // along x and z
    bool _isEnabled = false;
};

/// Copies its template when it is first enabled, and from then on only shows and hides that copy.
class InstancedChunkReference final : public ChunkReference {
public:
    InstancedChunkReference(Chunk& chunkTemplate, Vector3 position, Vector2 size, Transform& parent)
        : ChunkReference(chunkTemplate, position, size, parent) {}

    void SetEnabled(bool isEnabled) override;
    bool HasNoProps() const override { return false; }
    /// Only warns.
    void SetToUseNoProps() override;
    /// Its edges are outside.
    bool ContainsWorldPosition(Vector3 position) const override;
};

/// Borrows a copy from a pool for as long as it is enabled.
class PooledChunkReference final : public ChunkReference {
public:
    /// Without an `emptyTemplate` it keeps its props when it is cleared.
    PooledChunkReference(Chunk& chunkTemplate, Ref<Chunk> emptyTemplate, ChunkPool& pool, Vector3 position,
                         Vector2 size, Transform& parent)
        : ChunkReference(chunkTemplate, position, size, parent), _emptyTemplate(emptyTemplate), _pool(&pool) {}

    void SetEnabled(bool isEnabled) override;
    bool HasNoProps() const override { return _isEmpty; }
    void SetToUseNoProps() override;
    /// Its edges are inside. It is as high as it is wide.
    bool ContainsWorldPosition(Vector3 position) const override;

private:
    Ref<Chunk> _emptyTemplate;
    ChunkPool* _pool;
    bool _isEmpty = false;
};

}  // namespace Veskar::Mirel::Game::ChunkSystem
