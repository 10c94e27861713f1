#pragma once

// The start-up's first state. It has the consent asked for, only then tells analytics and adverts who is playing, and
// leaves the loading screen in its place, with the connect on top of it.

#include <queue>

#include "framework/flow/FSBase.h"
#include "game/shell/startup/StartupSceneServices.h"

namespace Veskar::Mirel::Game {

class FSInitialiseServices final : public Framework::Flow::FSBase {
public:
    explicit FSInitialiseServices(const StartupSceneServices& sceneServices);

protected:
    void StateUpdate_Active() override;

private:
    void ProcessConsentFlow();
    void ProcessFlowCompletion();

    StartupSceneServices _sceneServices;
    std::queue<void (FSInitialiseServices::*)()> _flowSteps;  // one a frame, while this is the top
};

}  // namespace Veskar::Mirel::Game
