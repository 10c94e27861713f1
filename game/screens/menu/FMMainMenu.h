#pragma once

#include "game/screens/menu/ArenaSelectionDisplay.h"
#include "game/screens/menu/FMMenuScreen.h"

namespace Veskar::Mirel::Game {

class MainMenuDebugPanel;
struct EntryCost;

/// The widgets of the main menu.
class FMMainMenu final : public FMMenuScreen {
public:
    /// Each time the menu opens, before an arena is shown and after the run has its hero.
    void Setup();
    /// While the screen is hidden, nothing is animated.
    void TransitionArenaDisplay(std::string_view state, const ArenaDisplayValues& values);
    /// On the button that takes it.
    void ShowEntryCost(const EntryCost& cost, std::int64_t held);
    /// Seconds; 0 for a state that has none.
    float GetArenaTransitionDuration(std::string_view state) const;
    /// Where the button says no.
    Transform& RefusalRoot() const { return *_refusalRoot; }
    MainMenuDebugPanel& DebugPanel() const;

private:
    Ref<ArenaSelectionDisplay> _arenaSelectionDisplay;
    Ref<Label> _entryCostText;
    Ref<Transform> _refusalRoot;
    Ref<MainMenuDebugPanel> _debugPanel;  // a layout may do without

    ORVANE_MEMBERS(FMMainMenu, (FMMenuScreen), _arenaSelectionDisplay, _entryCostText, _refusalRoot, _debugPanel)
};

}  // namespace Veskar::Mirel::Game
