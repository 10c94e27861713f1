#include "game/common/loot/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/common/loot/Currency.h"

namespace Veskar::Mirel::Game {

void RegisterLootTypes(TypeRegistry& types) {
    types.Add<CurrencyData>();
}

}  // namespace Veskar::Mirel::Game
