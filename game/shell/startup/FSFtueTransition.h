#pragma once

#include "framework/flow/FSBase.h"
#include "game/shell/startup/StartupSceneServices.h"

namespace Veskar::Mirel::Game {

/// Takes a new player from the loading screen straight into the first-time arena.
class FSFtueTransition final : public Framework::Flow::FSBase {
public:
    explicit FSFtueTransition(const StartupSceneServices& services) : _services(services) {}

protected:
    void StateEntry_Active() override;

private:
    StartupSceneServices _services;
};

}  // namespace Veskar::Mirel::Game
