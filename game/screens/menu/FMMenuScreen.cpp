/*
 * Hands the inventory, the energy service and the badge states to the widgets found below the
 * screen. Inactive children are searched too, so a counter on a hidden part is also set up.
 */
#include "game/screens/menu/FMMenuScreen.h"

#include "game/screens/menu/EnergyDisplay.h"
#include "game/screens/widgets/CurrencyDisplays.h"

namespace Veskar::Mirel::Game {

void FMMenuScreen::SetCurrencyDisplays(CurrencyInventory& currencyInventory) {
    for (auto* display : GetObject().GetComponentsInChildren<CurrencyInventoryDisplay>(Include::Inactive))
        display->Initialise(&currencyInventory);
}

void FMMenuScreen::SetupEnergyDisplay(CurrencyInventory& currencyInventory, Energy::IEnergyService& energyService) {
    // An energy display drops its presenter when it is disabled, so this has to be called again
    // before the next showing.
    for (auto* display : GetObject().GetComponentsInChildren<Energy::EnergyDisplayView>(Include::Inactive))
        display->Initialise(energyService, currencyInventory);
}

void FMMenuScreen::SetBadges(bool hasNewGear, bool hasNewShopItem) {
    for (const auto* badges : GetObject().GetComponentsInChildren<TabBadges>(Include::Inactive)) {
        badges->NewGearBadge->SetActive(hasNewGear);
        badges->NewShopItemBadge->SetActive(hasNewShopItem);
    }
}

std::shared_ptr<Framework::Flow::IFlowView> FMMenuScreen::GetFlowView() {
    return GetOrMakeView<FVMenuScreen>(*this);
}

}  // namespace Veskar::Mirel::Game
