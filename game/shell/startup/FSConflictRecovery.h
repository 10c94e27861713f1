#pragma once

#include "engine/base/Task.h"
#include "framework/flow/FSBase.h"
#include "game/shell/startup/StartupSceneServices.h"

namespace Veskar::Mirel::Game {

/// Lets the newer of the device's and the cloud's save replace the other. If that fails, the game goes on with the
/// account in use.
class FSConflictRecovery final : public Framework::Flow::FSBase {
public:
    explicit FSConflictRecovery(const StartupSceneServices& services) : _services(services) {}

protected:
    void StateEntry_Attached() override;

private:
    StartupSceneServices _services;
};

}  // namespace Veskar::Mirel::Game
