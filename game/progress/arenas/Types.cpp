#include "game/progress/arenas/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/progress/arenas/ArenaProgressionData.h"

namespace Veskar::Mirel::Game {

void RegisterArenaProgressionTypes(TypeRegistry& types) {
    types.Add<ArenaProgressionData>();
}

}  // namespace Veskar::Mirel::Game
