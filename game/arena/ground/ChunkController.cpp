/*
 * Holds what the ground layouts share, while a derived class supplies ChunkAt and decides which
 * chunks to show or clear. Drop and squad positions are found by looking up the chunk at a world
 * position and asking its layout for a free place. Showing, hiding and clearing go through
 * SetShown and Clear, which keep the action service in step with the slots. Initialise comes
 * first, as it sets the player, the service and the frame in which the chunks lie.
 */
#include "game/arena/ground/ChunkController.h"

#include <algorithm>
#include <limits>

#include "engine/base/Log.h"
#include "engine/render/Camera.h"
#include "game/arena/ground/ChunkControllerData.h"
#include "game/arena/ground/ChunkReference.h"
#include "game/arena/ground/ISquadActionService.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

constexpr float k_takenWithin = 1;  // metres between a slot and a beacon that stands on it

}  // namespace

void ChunkController::Initialise(Ref<Transform> player, const IChunkControllerData& data,
                                 ISquadActionService* actionsService) {
    _player = player;
    _actionsService = actionsService;
    GetTransform().SetPosition(data.ChunkRootOffset);
    GetTransform().SetRotation(Quaternion::Euler(data.WorldRotation));
    if (Camera* camera = Camera::Main(); camera && data.GroundColour) camera->Background = *data.GroundColour;
    if (data.MarkMaterial) data.MarkMaterial->Tint = data.MarkColour;
}

Vector3 ChunkController::ValidateDropSpawnAgainstChunk(Vector3 suggested, float spawnRadius,
                                                       const GameplaySequencing::IArenaTypeData*) {
    const ChunkReference* chunk = ChunkAt(suggested);
    // Without ground there are no props to avoid, so the suggestion stands.
    return chunk ? chunk->GetValidSpawnPositionWithinChunk(suggested, spawnRadius) : suggested;
}

Vector3 ChunkController::GetPositionForSquadSpawn(Vector3 playerPosition, Vector3 chunkPosition, float minDistance,
                                                  std::span<const Vector3> activeSquadSpawnLocations) {
    const ChunkReference* chunk = ChunkAt(chunkPosition);
    // The zero vector means that no place was found; NearestFreeSlot gives the same when no slot
    // will do.
    if (!chunk) return {};
    return NearestFreeSlot(*chunk, chunkPosition.y, playerPosition, minDistance, activeSquadSpawnLocations);
}

Vector3 ChunkController::LocalPlayerPosition() {
    if (_player) _localPlayerPosition = GetTransform().PointToLocal(_player->Position());
    return _localPlayerPosition;
}

void ChunkController::SetShown(ChunkReference& chunk, bool isShown) {
    // Without this, a repeated call would request the same slots again.
    if (chunk.IsEnabled() == isShown) return;

    // Slots are taken back before the chunk is disabled and offered after it is enabled, so both
    // requests meet an enabled chunk.
    if (!isShown && _actionsService && chunk.GetChunk())
        _actionsService->RequestRemove(chunk.GetChunk()->ActionSlots());
    chunk.SetEnabled(isShown);
    if (isShown && _actionsService && chunk.GetChunk()) _actionsService->RequestSpawn(chunk.GetChunk()->ActionSlots());
}

void ChunkController::ClearingSearch::Consider(ChunkReference& chunk) {
    const float squaredDistance = SquaredDistance(From, chunk.Position());
    // From must be in the frame of the chunks, as Position is. With a MinDistance of 10, a chunk
    // at 9 is passed over (81 < 100) and one at exactly 10 is accepted.
    if (chunk.HasNoProps() || squaredDistance < MinDistance * MinDistance) return;
    if (!Found || squaredDistance <= SquaredDistance(From, Found->Position())) Found = &chunk;
}

Vector3 ChunkController::Clear(const ClearingSearch& search) {
    ChunkReference* chunk = search.Found;
    if (!chunk) {
        Log::Error("RequestAndGetEmptyChunk Failed to find valid empty chunk", this);
        return {};
    }
    // Must come before the switch to no props, while the chunk still has the layout whose slots
    // were offered.
    if (_actionsService && chunk->GetChunk()) _actionsService->RequestRemove(chunk->GetChunk()->ActionSlots());
    chunk->SetToUseNoProps();
    return chunk->WorldPosition();
}

Vector3 ChunkController::NearestFreeSlot(const ChunkReference& chunk, float height, Vector3 playerPosition,
                                         float minDistance, std::span<const Vector3> taken) {
    Chunk& layout = chunk.GetTemplate();
    Vector3 nearest;
    float nearestDistance = std::numeric_limits<float>::max();
    for (const Ref<SquadSpawnSlot>& slot : layout.SquadSpawnSlots()) {
        // The template gives the slot's place in the layout and the reference maps it to this
        // chunk's spot. Replacing y keeps the authored height out of the distances below.
        const Vector3 position = chunk.ToWorld(layout.PositionOf(*slot)).WithY(height);
        const float distance = Distance(playerPosition, position);
        // With a minDistance of 8 and slots at 7, 12 and 9, the first is too near, the second is
        // kept and the third replaces it. A slot at exactly 8 is refused, and the first of two
        // equally near ones stays.
        if (distance <= minDistance || distance >= nearestDistance) continue;

        const auto standsHere = [&](Vector3 beacon) {
            return SquaredDistance(beacon, position) <= k_takenWithin * k_takenWithin;
        };
        // Tested before the slot is recorded, so a taken one cannot shut out a free one farther
        // off.
        if (std::ranges::any_of(taken, standsHere)) continue;
        nearest = position;
        nearestDistance = distance;
    }
    return nearest;
}

}  // namespace Veskar::Mirel::Game::ChunkSystem
