#include "game/screens/widgets/ArenaRewardsDisplay.h"

#include "engine/scene/SceneObject.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/screens/widgets/CurrencyDisplays.h"
#include "game/screens/widgets/GearInventoryDisplay.h"

namespace Veskar::Mirel::Game {

void ArenaRewardsDisplay::Initialise(const ArenaRewardsService& arenaRewardsService, GearService& gearService) {
    _gearInventoryDisplay->Initialise(gearService);
    _gearInventoryDisplay->ShowGearPieces(arenaRewardsService.GearPieces, DisplayOnly::Yes, "");
    _gearGrid->SetActive(!arenaRewardsService.GearPieces.empty());

    const auto& totals = arenaRewardsService.Currencies;
    bool isAnyEarned = false;
    for (const Ref<CurrencyAmountDisplay>& display : _currencyItemDisplays) {
        const auto total = totals.find(display->CurrencyType);
        const bool isEarned = total != totals.end() && total->second > 0;
        display->GetObject().SetActive(isEarned);
        if (isEarned) display->SetAmount(total->second);
        isAnyEarned |= isEarned;
    }
    _currencyGrid->SetActive(isAnyEarned);
}

}  // namespace Veskar::Mirel::Game
