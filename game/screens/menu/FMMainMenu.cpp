/*
 * Passes the main menu's requests on to its widgets, and picks between an animated and an instant
 * change of arena by whether the screen is active.
 */
#include "game/screens/menu/FMMainMenu.h"

#include "engine/ui/Label.h"
#include "game/common/utils/PriceText.h"
#include "game/screens/menu/MainMenuDebugPanel.h"
#include "game/screens/run/StartRun.h"

namespace Veskar::Mirel::Game {

void FMMainMenu::Setup() {
    if (_debugPanel) _debugPanel->Setup();
}

void FMMainMenu::TransitionArenaDisplay(std::string_view state, const ArenaDisplayValues& values) {
    if (GetObject().IsActive())
        _arenaSelectionDisplay->GoToState(state, values);
    else
        _arenaSelectionDisplay->SetInstantDisplayValues(values);
}

void FMMainMenu::ShowEntryCost(const EntryCost& cost, std::int64_t held) {
    const std::string price = PriceText(cost.Currency, cost.Quantity);
    // With a cost of 5, holding 4 gives the missing style and holding 5 the plain price.
    _entryCostText->SetText(held < cost.Quantity ? MissingText(price) : price);
}

float FMMainMenu::GetArenaTransitionDuration(std::string_view state) const {
    // A caller that waits for 0 seconds is done at its next update.
    return _arenaSelectionDisplay->TryGetDurationOfState(state).value_or(0);
}

MainMenuDebugPanel& FMMainMenu::DebugPanel() const {
    return *_debugPanel;
}

}  // namespace Veskar::Mirel::Game
