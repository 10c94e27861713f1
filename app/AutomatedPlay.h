#pragma once

// Who plays when no person does.

namespace Veskar::App {

/// Begins the recorded run that the command line asks for. False when it asks for none. It comes before the first
/// scene, so that errors of the start count too.
bool StartTaskList();

/// After the first scene: hands the hero to the automatic player, and ends the program when the arena is won or lost.
void PlayOneArena();

}  // namespace Veskar::App
