#pragma once

#include "framework/flow/FSBase.h"
#include "game/progress/run/GameTransitionData.h"

namespace Veskar::Mirel::Game {

/// Follows a win or a death. It leaves the player some seconds to take it in, then starts the same arena afresh.
class FSRunOver final : public Framework::Flow::FSBase {
public:
    FSRunOver(float seconds, GameTransitionData& gameTransitionData)
        : _secondsLeft(seconds), _gameTransitionData(gameTransitionData) {}

protected:
    void StateUpdate_Active() override;

private:
    float _secondsLeft;
    GameTransitionData& _gameTransitionData;
};

}  // namespace Veskar::Mirel::Game
