/*
 * Runs the queue one entry at a time: `Process` does nothing while the current entry is
 * incomplete, and `Clear` drops that entry too.
 */
#include "game/screens/sequencing/ScreenSequencer.h"

namespace Veskar::Mirel::Game::Sequencing {

void ScreenSequencer::Process() {
    if (_queue.IsEmpty() || (_currentState && !_currentState->IsCompleted())) return;
    _currentState = _queue.Dequeue();
    _currentState->Process();
}

void ScreenSequencer::Clear() {
    _queue.Clear();
    _currentState = nullptr;
}

}  // namespace Veskar::Mirel::Game::Sequencing
