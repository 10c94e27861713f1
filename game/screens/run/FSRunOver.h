#pragma once

// Follows a win or a death. It keeps the books at once, so that a player who leaves now has lost nothing: a win unlocks
// the next arena, all that the run has earned becomes his, and one save holds both. Then it leaves him some seconds to
// take it in, and leads to the main scene.

#include "framework/flow/FSBase.h"
#include "game/economy/events/IArenaTelemetry.h"
#include "game/screens/run/GameSceneServices.h"

namespace Veskar::Mirel::Game {

class FSRunOver final : public Framework::Flow::FSBase {
public:
    using EndReason = Veskar::Game::Services::Analytics::EndReason;

    FSRunOver(const GameSceneServices& services, EndReason reason, float seconds)
        : _services(services), _reason(reason), _secondsLeft(seconds) {}

protected:
    void StateEntry_Attaching() override;
    void StateUpdate_Active() override;

private:
    void KeepBooks();

    GameSceneServices _services;
    EndReason _reason;
    float _secondsLeft;
};

}  // namespace Veskar::Mirel::Game
