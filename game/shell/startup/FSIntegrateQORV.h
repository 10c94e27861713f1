#pragma once

#include "framework/flow/FSBase.h"
#include "game/shell/startup/StartupSceneServices.h"

namespace Veskar::Mirel::Game {

/// Connects offline, so that the save can be loaded without waiting for the network. As it leaves, the online work
/// begins in the background.
class FSIntegrateQORV final : public Framework::Flow::FSBase {
public:
    explicit FSIntegrateQORV(const StartupSceneServices& services) : _services(services) {}

protected:
    void StateEntry_Active() override;
    void StateEntry_Deactivated() override;

private:
    StartupSceneServices _services;
};

}  // namespace Veskar::Mirel::Game
