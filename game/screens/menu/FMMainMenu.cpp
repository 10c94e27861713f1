#include "game/screens/menu/FMMainMenu.h"

#include "game/screens/menu/MainMenuDebugPanel.h"
#include "game/screens/widgets/CurrencyDisplays.h"

namespace Veskar::Mirel::Game {

void FMMainMenu::Setup() {
    _debugPanel->Setup();
}

void FMMainMenu::TransitionArenaDisplay(std::string_view state, const ArenaDisplayValues& values, int entryCost) {
    _currencyAmountDisplay->Initialise(entryCost);
    if (GetObject().IsActive())
        _arenaSelectionDisplay->GoToState(state, values);
    else
        _arenaSelectionDisplay->SetInstantDisplayValues(values);
}

float FMMainMenu::GetArenaTransitionDuration(std::string_view state) const {
    return _arenaSelectionDisplay->TryGetDurationOfState(state).value_or(0);
}

MainMenuDebugPanel& FMMainMenu::DebugPanel() const {
    return *_debugPanel;
}

}  // namespace Veskar::Mirel::Game
