#pragma once

// The two screens on which a run ends. The game stands still from the moment one is made until its scene goes. It
// shows what the run has paid, and "Continue" leads to the menu.

#include "framework/flow/FSBase.h"
#include "game/screens/popups/FVPopup.h"
#include "game/screens/run/GameSceneServices.h"

namespace Orvane {
class Label;
}

namespace Veskar::Mirel::Game {

class ArenaRewardsDisplay;

class FSEndScreen : public Framework::Flow::FSBase {
protected:
    explicit FSEndScreen(const GameSceneServices& services);

    void OnViewProvided() final;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) final;

    /// Fills the screen, and gives the place where it shows the haul.
    virtual ArenaRewardsDisplay& Setup() = 0;

private:
    GameSceneServices _services;
    Services::PauseHold _pause;
};

class FMWinScreen final : public Framework::Flow::FMBaseUI {
public:
    Ref<Game::ArenaRewardsDisplay> ArenaRewardsDisplay;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMWinScreen, (FMBaseUI), ArenaRewardsDisplay)
};

using FVWinScreen = FVPopup<FMWinScreen>;

class FSWinScreen final : public FSEndScreen {
public:
    explicit FSWinScreen(const GameSceneServices& services);

private:
    ArenaRewardsDisplay& Setup() override;
};

class FMLoseScreen final : public Framework::Flow::FMBaseUI {
public:
    Ref<Game::ArenaRewardsDisplay> ArenaRewardsDisplay;
    Ref<Label> TotalArenaTimeText;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

    ORVANE_MEMBERS(FMLoseScreen, (FMBaseUI), ArenaRewardsDisplay, TotalArenaTimeText)
};

using FVLoseScreen = FVPopup<FMLoseScreen>;

class FSLoseScreen final : public FSEndScreen {
public:
    /// `timePlayed` is in seconds of the arena's clock.
    FSLoseScreen(const GameSceneServices& services, float timePlayed);

private:
    ArenaRewardsDisplay& Setup() override;

    float _timePlayed;
};

}  // namespace Veskar::Mirel::Game
