#pragma once

// The screen that covers the way into an arena. It starts the load, holds the game still until the scene has come, and
// outlives its own scene and stack: the arena lifts it once its pools are ready.

#include <string>

#include "framework/flow/FSBase.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/progress/run/GameTransitionData.h"
#include "player/ui/FMBaseUI.h"

namespace Veskar::Mirel::Game {

class FMTransitionScreen final : public Framework::Flow::FMBaseUI, public IDestroyableTransition {
public:
    /// On a root object.
    void CoverLoadOf(const std::string& sceneName);
    /// Plays "Exit", then goes.
    void DestroyView() override;

    std::shared_ptr<Framework::Flow::IFlowView> GetFlowView() override;

private:
    void OnSceneLoaded(const std::string& sceneName);
    Routine DestroyAfterExit();

    Services::PauseHold _pause;

    ORVANE_MEMBERS(FMTransitionScreen, (Framework::Flow::FMBaseUI))
};

class FSTransitionScreen final : public Framework::Flow::FSBase {
public:
    FSTransitionScreen(std::string sceneName, GameTransitionData& gameTransitionData);

protected:
    void OnViewProvided() override;

private:
    std::string _sceneName;
    GameTransitionData& _gameTransitionData;
};

}  // namespace Veskar::Mirel::Game
