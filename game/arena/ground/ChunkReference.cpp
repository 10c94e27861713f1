/*
 * Shows and hides the copy of a cell's template: one kind makes its own and keeps it, the other
 * borrows from a pool. Spawn points are tested in the cell's frame against the template, which
 * needs no copy. A borrowed copy is tied to its queue by the template's name.
 */
#include "game/arena/ground/ChunkReference.h"

#include "engine/base/Bounds.h"
#include "engine/base/Log.h"
#include "engine/scene/Copy.h"
#include "game/arena/ground/ChunkPool.h"

namespace Veskar::Mirel::Game::ChunkSystem {

Vector3 ChunkReference::GetValidSpawnPositionWithinChunk(Vector3 suggested, float spawnRadius) const {
    if (_template->IsValidSpawnPositionWithinChunk(ToChunk(suggested), spawnRadius)) return suggested;
    return ToWorld(_template->GetValidSpawnPosition(_size.x, _size.y, spawnRadius));
}

void InstancedChunkReference::SetEnabled(bool isEnabled) {
    _isEnabled = isEnabled;
    if (isEnabled && !_chunk)
        _chunk = &Instantiate(*_template, Placement{&_parent->GetObject(), WorldPosition(), _parent->Rotation()});
    if (_chunk) _chunk->GetObject().SetActive(isEnabled);
}

void InstancedChunkReference::SetToUseNoProps() {
    Log::Warning("Trying to set an instanced chunk to use no props.");
}

bool InstancedChunkReference::ContainsWorldPosition(Vector3 position) const {
    // Height plays no part. With a width of 20, an x of 9.9 is inside and 10 is not.
    const Vector3 offset = Abs(ToChunk(position));
    return offset.x < _size.x / 2 && offset.z < _size.y / 2;
}

void PooledChunkReference::SetEnabled(bool isEnabled) {
    // A second enabling would borrow another copy and lose hold of the first.
    if (_isEnabled == isEnabled) return;

    _isEnabled = isEnabled;
    if (isEnabled) {
        _chunk = _pool->GetChunkByName(_template->Name(), _parent->GetObject(), _position);
    } else if (_chunk) {
        _pool->ReleaseChunk(_template->Name(), *_chunk);
        _chunk = nullptr;
    }
}

void PooledChunkReference::SetToUseNoProps() {
    if (_isEmpty) return;
    _isEmpty = true;
    if (!_emptyTemplate) return;

    const bool wasEnabled = _isEnabled;
    // The copy goes back while _template still has the name it was borrowed under. For a hidden
    // cell both calls return at once and only the template changes.
    SetEnabled(false);
    _template = _emptyTemplate;
    SetEnabled(wasEnabled);
}

bool PooledChunkReference::ContainsWorldPosition(Vector3 position) const {
    return Bounds::FromSize({}, {_size.x, _size.x, _size.y}).Contains(ToChunk(position));
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
