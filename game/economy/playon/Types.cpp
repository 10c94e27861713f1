#include "game/economy/playon/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/economy/playon/PlayOnData.h"

namespace Veskar::Mirel::Game {

void RegisterPlayOnTypes(TypeRegistry& types) {
    types.Add<PlayOn::PlayOnData>();
}

}  // namespace Veskar::Mirel::Game
