#pragma once

#include "game/screens/menu/ArenaSelectionDisplay.h"
#include "game/screens/menu/FMMenuScreen.h"

namespace Veskar::Mirel::Game {

class CurrencyAmountDisplay;
class MainMenuDebugPanel;

/// The widgets of the main menu.
class FMMainMenu final : public FMMenuScreen {
public:
    /// Each time the menu opens, before an arena is shown.
    void Setup();
    /// While the screen is hidden, nothing is animated.
    void TransitionArenaDisplay(std::string_view state, const ArenaDisplayValues& values, int entryCost);
    /// Seconds; 0 for a state that has none.
    float GetArenaTransitionDuration(std::string_view state) const;
    MainMenuDebugPanel& DebugPanel() const;

private:
    Ref<ArenaSelectionDisplay> _arenaSelectionDisplay;
    Ref<CurrencyAmountDisplay> _currencyAmountDisplay;
    Ref<MainMenuDebugPanel> _debugPanel;

    ORVANE_MEMBERS(FMMainMenu, (FMMenuScreen), _arenaSelectionDisplay, _currencyAmountDisplay, _debugPanel)
};

}  // namespace Veskar::Mirel::Game
