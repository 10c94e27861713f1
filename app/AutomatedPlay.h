#pragma once

// Who plays when no person does.

#include "engine/base/Task.h"

namespace Veskar::App {

/// Begins the recorded run that the command line asks for. False when it asks for none. It comes before the first
/// scene, so that errors of the start count too. The list meets the game as a player does, consent and menu
/// included; only once it has launched the automatic player is `PressOn` done for it.
bool StartTaskList();

/// On the consent popup, if that is shown and takes input.
void PressAccept();
/// After the first scene: presses it whenever it can, up to the first run.
Task<> AcceptConsent();

/// What the automatic player leaves alone, whichever of it waits: "Enter", a random trooper, the play-on's "Close".
void PressOn();

/// After the first scene: hands the hero to the automatic player, and ends the program on the end screen, or in the
/// menu if the arena will not open.
Task<> PlayOneArena();

}  // namespace Veskar::App
