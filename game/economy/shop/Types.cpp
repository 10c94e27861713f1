#include "game/economy/shop/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "game/economy/shop/ShopData.h"

namespace Veskar::Mirel::Game {

void RegisterShopTypes(TypeRegistry& types) {
    types.Add<Shop::ShopData>();

    types.Add<Shop::CurrencySectionModel>();
    types.Add<Shop::GearChestSectionModel>();
    types.Add<Shop::PackSectionModel>();
    types.Add<Shop::HasCompletedArenaCondition>();

    types.Add<Shop::CurrencyPayoutModel>();
    types.Add<Shop::GearPayoutModel>();
    types.Add<Shop::RandomGearPayoutModel>();
}

}  // namespace Veskar::Mirel::Game
