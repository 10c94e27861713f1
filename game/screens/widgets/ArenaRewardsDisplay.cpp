#include "game/screens/widgets/ArenaRewardsDisplay.h"

#include "engine/scene/SceneObject.h"
#include "engine/ui/Layouts.h"
#include "game/progress/rewards/ArenaRewardsService.h"
#include "game/screens/widgets/CurrencyDisplays.h"
#include "game/screens/widgets/GearInventoryDisplay.h"

namespace Veskar::Mirel::Game {
namespace {

/// Less than a row stands in the middle, and nothing takes no room.
void FitGridTo(GridLayout& grid, int cells) {
    grid.GetObject().SetActive(cells > 0);
    if (cells > 0 && cells < grid.ConstraintCount()) grid.SetColumns(cells);
}

}  // namespace

void ArenaRewardsDisplay::Initialise(const ArenaRewardsService& arenaRewardsService, GearService& gearService) {
    _gearInventoryDisplay->Initialise(gearService);
    _gearInventoryDisplay->ShowGearPieces(arenaRewardsService.GearPieces, DisplayOnly::Yes, "");
    FitGridTo(*_gearGrid, static_cast<int>(arenaRewardsService.GearPieces.size()));

    const auto& totals = arenaRewardsService.Currencies;
    int earnedKinds = 0;
    for (const Ref<CurrencyAmountDisplay>& display : _currencyItemDisplays) {
        const auto total = totals.find(display->CurrencyType);
        const bool isEarned = total != totals.end() && total->second > 0;
        display->GetObject().SetActive(isEarned);
        if (!isEarned) continue;

        display->SetAmount(total->second);
        ++earnedKinds;
    }
    FitGridTo(*_currencyGrid, earnedKinds);
}

}  // namespace Veskar::Mirel::Game
