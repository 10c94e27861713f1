#include "game/arena/troopers/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/arena/troopers/TrooperData.h"

namespace Veskar::Mirel::Game {

void RegisterTroopersTypes(TypeRegistry& types) {
    types.Add<TrooperData>();
}

}  // namespace Veskar::Mirel::Game
