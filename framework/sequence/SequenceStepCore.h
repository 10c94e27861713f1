#pragma once

// What the two kinds of sequence have in common: `TaskSequence.h` for steps that are tasks, `RoutineSequence.h` for
// steps that are advanced frame by frame. A sequence is itself a step, so sequences nest, and the events of every step
// at every depth reach the outermost one.

#include <string>

#include "engine/base/Clock.h"
#include "engine/base/Event.h"

namespace Veskar::Framework::Utils {

enum class StepExecutionMode {
    Blocking,  ///< the next step waits for this one
    Async,     ///< the next step starts at once; the sequence waits for this one at its end
};

/// A step is `Completed` when it has ended, however its work went: nothing here leaves it `Failed`.
enum class SequenceState { Pending, Completed, Failed };

template <class Step>
class SequenceStepCore : public Referable {
public:
    SequenceStepCore(const SequenceStepCore&) = delete;
    SequenceStepCore& operator=(const SequenceStepCore&) = delete;
    virtual ~SequenceStepCore() = default;

    Event<Step&> SequenceStepStarted;
    Event<Step&, TimeSpan> SequenceStepEnded;

    const std::string& Name() const { return _name; }
    StepExecutionMode ExecutionMode() const { return _executionMode; }
    SequenceState State() const { return _state; }

protected:
    SequenceStepCore(std::string name, StepExecutionMode mode) : _name(std::move(name)), _executionMode(mode) {}

    virtual void Start() {
        _state = SequenceState::Pending;
        SequenceStepStarted.Raise(static_cast<Step&>(*this));
    }

    virtual void Complete(TimeSpan elapsed) {
        _state = SequenceState::Completed;
        SequenceStepEnded.Raise(static_cast<Step&>(*this), elapsed);
    }

    /// Raises the child's events as this step's own.
    void ForwardEventsOf(Step& child) {
        child.SequenceStepStarted.Subscribe(this, [this](Step& step) { SequenceStepStarted.Raise(step); });
        child.SequenceStepEnded.Subscribe(this,
                                          [this](Step& step, TimeSpan time) { SequenceStepEnded.Raise(step, time); });
    }

    static TimeSpan Elapsed(const Stopwatch& stopwatch) { return TimeSpan::FromSeconds(stopwatch.Seconds()); }

    SequenceState _state = SequenceState::Pending;

private:
    std::string _name;
    StepExecutionMode _executionMode;
};

}  // namespace Veskar::Framework::Utils
