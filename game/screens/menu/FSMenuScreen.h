#pragma once

// The base of the menu's screens. One of them lies at the bottom of the main scene's stack, and gives way to another by
// a swap; popups are pushed over it. The base fills counters and badges, and knows the ways to the others:
//
//     ProcessResult FSShopScreen::ProcessMessage(const IFlowMessage& message) {
//         if (TryFollowTab(message)) return ProcessResult::OK_ActionedExclusive;
//         if (message.AsString() != k_energy) return FSMenuScreen::ProcessMessage(message);
//         ShowEnergyPopup();
//         return ProcessResult::OK_ActionedExclusive;
//     }
//
// A message that pushes or swaps is exclusive, or two presses in one frame would do it twice.

#include "framework/flow/FSBase.h"
#include "game/screens/menu/FMMenuScreen.h"
#include "game/screens/menu/IMenuNavigator.h"
#include "game/screens/menu/MainMenuSceneServices.h"

namespace Veskar::Mirel::Game {

class GameAccount;
class MainSceneCameraController;

class FSMenuScreen : public Framework::Flow::FSBase {
public:
    static constexpr const char* k_energy = "Energy";

    bool HasNewGearDisplay() const;
    bool HasNewShopItem() const;

protected:
    /// `screen` is the one that this state is. The deriving class sets `_viewProvider`.
    FSMenuScreen(MenuScreen screen, const MainMenuSceneServices& services,
                 Game::MainSceneCameraController& mainSceneCameraController)
        : Services(services), MainSceneCameraController(mainSceneCameraController), _screen(screen) {}

    /// Binds counters and energy, and sets the badges.
    void OnViewProvided() override;
    /// Swallows "Energy": a screen that offers the popup catches it first.
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

    /// Swaps this screen for that one, unless they are the same. The camera moves for the arena and for gear.
    void GoTo(MenuScreen screen);
    /// For "Arena", "Gear", "Shop" and "Squad". False for any other message.
    bool TryFollowTab(const Framework::Flow::IFlowMessage& message);
    void TryGoToShopMethod() { GoTo(MenuScreen::Shop); }
    void ShowEnergyPopup();
    void ShowSettingsPopup();
    void RefreshBadges();

    GameAccount& Account() const;
    /// The screen's object, from `OnViewProvided` on.
    template <class Mono = FMMenuScreen>
    Mono& Screen() const {
        return dynamic_cast<Mono&>(*ViewAs<FVMenuScreen>()->Screen);
    }

    const MainMenuSceneServices Services;
    Game::MainSceneCameraController& MainSceneCameraController;

private:
    MenuScreen _screen;
};

}  // namespace Veskar::Mirel::Game
