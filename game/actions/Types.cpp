#include "game/actions/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/actions/ActionData.h"
#include "game/drops/DropData.h"
#include "game/weapons/data/WeaponData.h"

namespace Veskar::Mirel::Game {

void RegisterActionsTypes(TypeRegistry& types) {
    types.Add<InteractableItem>();
    types.Add<QuarryData>();
    types.Add<TrooperData>();
    types.Add<TurretData>();
    types.Add<VinesFlameData>();
}

}  // namespace Veskar::Mirel::Game
