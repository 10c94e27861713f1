#include "game/arena/ground/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/arena/ground/ArenaTypeData.h"

namespace Veskar::Mirel::Game {

void RegisterGroundTypes(TypeRegistry& types) {
    types.Add<ActionSlot>();
    types.Add<Chunk>();
    types.Add<ChunkSystem::ChunkData>();
    types.Add<ChunkSystem::GroupChunkControllerData>();
    types.Add<ChunkSystem::RandomChunkControllerData>();
    types.Add<ChunkSystem::SingleChunkControllerData>();
    types.Add<ConfinedArenaTypeData>();
    types.Add<InfiniteArenaTypeData>();
    types.Add<RewardSlot>();
    types.Add<SquadSpawnSlot>();
    types.Add<TransformSlot>();
    types.Add<VerticalArenaTypeData>();
}

}  // namespace Veskar::Mirel::Game
