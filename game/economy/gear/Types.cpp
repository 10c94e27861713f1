/*
 * Adds the gear types to the reflection registry in one call: the data types, the effect
 * providers, then the items for weighted lists.
 */
#include "game/economy/gear/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/render/Sprite.h"
#include "game/combat/weapons/data/WeaponData.h"
#include "game/economy/gear/GearGlobalData.h"
#include "game/economy/gear/RandomGearDataModel.h"

namespace Veskar::Mirel::Game {

void RegisterGearTypes(TypeRegistry& types) {
    types.Add<GearGlobalData>();
    types.Add<GearPieceData>();
    types.Add<GearPieceGroupData>();
    types.Add<GearQualityDisplayData>();
    types.Add<RandomGearTable>();

    types.Add<NoGearEffectProvider>();
    types.Add<StatGearEffectProvider>();
    types.Add<WeaponGearEffectProvider>();

    // The structs of `Items.h`; a new one there gets its own line here.
    types.Add<GearCategoryItem>();
    types.Add<InventoryItem>();
    types.Add<QualityItem>();
}

}  // namespace Veskar::Mirel::Game
