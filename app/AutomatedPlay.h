#pragma once

// Who plays when no person does. Both are called once the first scene is there.

namespace Veskar::App {

/// Begins the recorded run that the command line asks for. False when it asks for none.
bool StartTaskList();

/// Hands the hero to the automatic player, and ends the program when the arena is won or lost.
void PlayOneArena();

}  // namespace Veskar::App
