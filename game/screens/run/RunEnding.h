#pragma once

// What a win, a loss and a quit have in common.

#include "framework/flow/IFlowStack.h"
#include "game/economy/events/IArenaTelemetry.h"
#include "game/screens/sequencing/GameScreenSequencer.h"

namespace Veskar::Mirel::Game {

struct GameSceneServices;
class Player;

using Veskar::Game::Services::Analytics::EndReason;

/// On the device and in the cloud. Without an account there is nothing to save.
void SaveAccount(const GameSceneServices& services);

/// Once in a run, the moment it is decided and before anything is shown of that: pays what it has earned unless it was
/// given up, reports it, looks at what it has unlocked, and saves all of it as one. What fails of it is logged: the run
/// is over all the same.
void CloseRun(const GameSceneServices& services, const Player& player, GameScreenSequencer& gameScreenSequencer,
              EndReason reason);

/// Whatever is on top of the stack takes no more input.
void ReturnToMenu(Framework::Flow::IFlowStack& stack);

}  // namespace Veskar::Mirel::Game
