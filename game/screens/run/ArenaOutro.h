#pragma once

// The sea comes back over a run that is won or lost. The clip's event "OutroComplete" runs the action, which pushes the
// end screen: without that event no run ends. The clip plays in the game's time, and the sea stays under that screen.

#include <functional>

#include "framework/flow/FSBase.h"
#include "game/progress/run/RunRecord.h"
#include "player/ui/FMBaseUI.h"

namespace Orvane {
class Camera;
class ClipPlayer;
}  // namespace Orvane

namespace Veskar::Mirel::Game {

class FMArenaOutro final : public Framework::Flow::FMBaseUI {
public:
    /// The clip starts when the screen is shown.
    void Setup(std::function<void()> onOutroComplete, RunOutcome outcome);
    /// Runs the action, once for each `Setup`.
    void OutroComplete();

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Ref<SceneObject> _commanderNotification;  // only a win is announced
    Ref<ClipPlayer> _animation;
    Ref<Camera> _drownedCamera;
    std::function<void()> _onOutroComplete;

    ORVANE_MEMBERS(FMArenaOutro, (FMBaseUI), _commanderNotification, _animation)
};

class FVArenaOutro final : public Framework::Flow::FVBaseUI {
public:
    explicit FVArenaOutro(FMArenaOutro& outro) : FVBaseUI(outro), Outro(outro) { _remainActiveInBackground = true; }

    const Ref<FMArenaOutro> Outro;
};

class FSArenaOutro final : public Framework::Flow::FSBase {
public:
    FSArenaOutro(std::function<void()> onOutroComplete, RunOutcome outcome);

protected:
    void OnViewProvided() override;

private:
    std::function<void()> _onOutroComplete;
    RunOutcome _outcome;
};

}  // namespace Veskar::Mirel::Game
