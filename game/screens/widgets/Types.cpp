#include "game/screens/widgets/Types.h"

#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Label.h"
#include "game/screens/widgets/CurrencyDisplays.h"

namespace Veskar::Mirel::Game {

void RegisterWidgetsTypes(TypeRegistry& types) {
    types.Add<CurrencyAmountDisplay>().Needs({"Amount"});
    types.Add<CurrencyInventoryDisplay>().Needs({"Amount"});
    types.Add<CurrencyRewardArenaDisplay>().Needs({"Amount"});
}

}  // namespace Veskar::Mirel::Game
