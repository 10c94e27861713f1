#pragma once

// The state in which the player fights. It owns the HUD, which stays up under popups, brings in the arena's troopers,
// lets the queued popups have their turn, and turns the hero's fall and the timeline's outro into the end of the run.
//
// It asks something of the stack only while it is the top and the stack is at rest. What happens at any other moment
// is made up for in its next frame: first the outro, then the fall, then the player having turned away.
//
// The outro takes its place on the stack and calls it back for the end screen, and the timeline asks it for the toasts'
// parent to the last. So whoever pushes it keeps it for as long as the scene stands.

#include <optional>

#include "framework/flow/FSBase.h"
#include "game/arena/timeline/Neighbours.h"
#include "game/common/variables/Variables.h"
#include "game/screens/run/GameSceneServices.h"
#include "game/screens/run/PausePopup.h"
#include "game/screens/run/RunEnding.h"
#include "game/screens/run/TrooperArrivals.h"
#include "game/screens/sequencing/GameScreenSequencer.h"

namespace Veskar::Mirel::Game {

class Player;

class FSGame : public Framework::Flow::FSBase, public IToastParentProvider {
public:
    using InputHandler = Core::Template::Joystick::InputHandler;

    /// By the time it is pushed, the hero has been kick-started with his skills.
    FSGame(const GameSceneServices& services, InputHandler& inputHandler, Player& player,
           const PriorityPopupOrderData& priorityPopupOrderData);

    SceneObject* GetToastParent() override;

protected:
    void StateEntry_Initializing() override;
    void StateEntry_Attaching() override;
    void StateEntry_Active() override;
    void StateUpdate_Active() override;
    void StateExit_Deactivated() override;
    void StateExit_Detaching() override;
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

    /// His health is gone.
    virtual void OnHeroFell();
    /// The run is won.
    virtual void TriggerArenaCompletion();
    virtual CanReturnMenu MayGiveUp() const { return CanReturnMenu::Yes; }

    GameSceneServices _services;
    Ref<Player> _player;
    Variables::FloatVariable& _playerHealth;

private:
    void Reset();
    bool IsInCharge() const;

    void TriggerSequenceToast(const SequenceToastData& toast);
    void TriggerObjectiveToast(const ObjectiveToastData& toast);
    void TriggerPause();
    void PauseIfDue();
    void OpenPausePopup();

    void OnHealthChanged();
    void TriggerArenaOutro(bool isWin);
    void WinIfDue();
    void EndRun(EndReason reason);
    void ShowEndScreen(EndReason reason);
    void SetArenaAccountTelemetry();

    Ref<InputHandler> _inputHandler;
    const PriorityPopupOrderData& _priorityPopupOrderData;
    Variables::FloatVariable& _playerXp;
    Variables::UIntVariable& _playerLevel;
    Variables::FloatVariable& _arenaTimer;
    TrooperArrivals _trooperArrivals;

    // Both from its initialisation on.
    SkillSystem* _skillSystem = nullptr;
    std::optional<GameScreenSequencer> _gameScreenSequencer;

    bool _hasBeenActive = false;
    bool _isPauseDue = false;
    bool _mayBeAway = true;  // he turned away from a popup, or while the arena was loading
    bool _isOutroDue = false;
};

/// The first arena of a new player, in which nobody can lose or give up, and the win gives gear for certain.
class FSFtueGame final : public FSGame {
public:
    using FSGame::FSGame;

protected:
    void OnHeroFell() override;
    void TriggerArenaCompletion() override;
    CanReturnMenu MayGiveUp() const override { return CanReturnMenu::No; }
};

}  // namespace Veskar::Mirel::Game
