#pragma once

// Several things want to interrupt the player at the same moments. A sequencer lets them wait by priority and shows one
// at a time: the next begins only when the one before it is completed.

#include <memory>

#include "game/screens/sequencing/PriorityQueue.h"

namespace Veskar::Framework::Flow {
struct IFlowStack;
}

namespace Veskar::Mirel::Game::Sequencing {

struct IScreenState {
    virtual ~IScreenState() = default;
    virtual bool IsCompleted() const = 0;
    /// Its turn has come.
    virtual void Process() = 0;
};

class ScreenSequencer {
public:
    virtual ~ScreenSequencer() = default;

    /// Queues what its owner wants shown on this stack.
    virtual void Schedule(Framework::Flow::IFlowStack& stack) = 0;
    /// Begins at most one entry. A popup that is still opening is not yet the top, and would count as completed: so
    /// do not call this again before it has opened.
    void Process();
    /// The lowest priority comes first.
    void Enqueue(int priority, std::unique_ptr<IScreenState> state) { _queue.Enqueue(std::move(state), priority); }
    void Clear();

private:
    PriorityQueue<std::unique_ptr<IScreenState>> _queue;
    std::unique_ptr<IScreenState> _currentState;
};

}  // namespace Veskar::Mirel::Game::Sequencing
