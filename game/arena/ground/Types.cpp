/*
 * Adds the arena's ground data and slot markers to the type registry, naming for most of the data
 * types a field they need.
 */
#include "game/arena/ground/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/arena/ground/ArenaTypeData.h"

namespace Veskar::Mirel::Game {

void RegisterGroundTypes(TypeRegistry& types) {
    types.Add<ActionSlot>();
    types.Add<Chunk>();
    // The field names are plain strings, so the compiler won't notice when a member is renamed;
    // change both together.
    types.Add<ChunkSystem::ChunkData>().Needs({"Chunks"});
    types.Add<ChunkSystem::GroupChunkControllerData>().Needs({"GroupChunks"});
    types.Add<ChunkSystem::RandomChunkControllerData>().Needs({"ChunkData"});
    types.Add<ChunkSystem::SingleChunkControllerData>().Needs({"Chunk"});
    types.Add<ConfinedArenaTypeData>().Needs({"ChunkData"});
    types.Add<IArenaTypeData>().Needs({"FovData"});
    types.Add<InfiniteArenaTypeData>().Needs({"ChunkData"});
    types.Add<RewardSlot>();
    types.Add<SquadSpawnSlot>();
    types.Add<TransformSlot>();
    types.Add<VerticalArenaTypeData>().Needs({"ChunkData"});
}

}  // namespace Veskar::Mirel::Game
