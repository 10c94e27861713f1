#pragma once

// The state in which the player fights. It owns the HUD, which stays up under popups, passes toasts on to it, opens the
// pause popup, and ends the run at the hero's death or the timeline's outro. It listens only while it is the top,
// except for the player turning away, which it remembers until the run would go on.

#include "framework/flow/FSBase.h"
#include "game/arena/timeline/Neighbours.h"
#include "game/common/variables/Variables.h"
#include "game/screens/run/GameSceneServices.h"

namespace Veskar::Core::Template::Joystick {
class InputHandler;
}

namespace Veskar::Mirel::Game {

class Player;

class FSGame : public Framework::Flow::FSBase, public IToastParentProvider {
public:
    using InputHandler = Core::Template::Joystick::InputHandler;

    FSGame(const GameSceneServices& services, InputHandler& inputHandler, Player& player);

    SceneObject* GetToastParent() override;

protected:
    void StateEntry_Initializing() override;
    void StateEntry_Active() override;
    void StateUpdate_Active() override;
    void StateExit_Deactivated() override;
    void OnViewProvided() override;
    ProcessResult ProcessMessage(const Framework::Flow::IFlowMessage& message) override;

    virtual void OnHealthChanged();
    virtual void TriggerArenaCompletion();

    GameSceneServices _services;
    Ref<Player> _player;
    Variables::FloatVariable& _playerHealth;

private:
    void Reset();
    void TriggerPause();
    void PauseIfDue();
    void OpenPausePopup();
    void TriggerArenaOutro(bool isWin);
    void TriggerSequenceToast(const SequenceToastData& toast);
    void TriggerObjectiveToast(const ObjectiveToastData& toast);
    void EndRun(RunOutcome outcome);
    void RefreshTelemetry();

    Ref<InputHandler> _inputHandler;
    bool _hasBeenActive = false;
    bool _isPauseDue = false;
};

/// The first arena of a new player, in which nobody can lose and the win gives gear for certain.
class FSFtueGame final : public FSGame {
public:
    using FSGame::FSGame;

protected:
    void OnHealthChanged() override;
    void TriggerArenaCompletion() override;
};

}  // namespace Veskar::Mirel::Game
