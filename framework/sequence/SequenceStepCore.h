#pragma once

// What the two kinds of sequence have in common: `TaskSequence.h` for steps that are tasks, `RoutineSequence.h` for
// steps that are advanced frame by frame. A sequence is itself a step, so sequences nest, and the events of every step
// at every depth reach the outermost one.

#include <memory>
#include <string>
#include <vector>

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

    static TimeSpan Elapsed(const Stopwatch& stopwatch) { return TimeSpan::FromSeconds(stopwatch.Seconds()); }

    SequenceState _state = SequenceState::Pending;

private:
    std::string _name;
    StepExecutionMode _executionMode;
};

/// A step that is made of steps, and raises their events as its own.
template <class Sequence, class Step>
class SequenceCore : public Step {
public:
    SequenceCore(std::string name, StepExecutionMode mode, const std::vector<std::shared_ptr<Step>>& steps = {})
        : Step(std::move(name), mode) {
        for (const auto& step : steps) Add(step);
    }

    /// The first and the last event of a run.
    Event<Sequence&> SequenceStarted;
    Event<Sequence&, TimeSpan> SequenceEnded;

protected:
    void Add(std::shared_ptr<Step> child) {
        child->SequenceStepStarted.Subscribe(this, [this](Step& step) { this->SequenceStepStarted.Raise(step); });
        child->SequenceStepEnded.Subscribe(
            this, [this](Step& step, TimeSpan elapsed) { this->SequenceStepEnded.Raise(step, elapsed); });
        _steps.push_back(std::move(child));
    }

    void Start() override {
        SequenceStarted.Raise(static_cast<Sequence&>(*this));
        Step::Start();
    }

    void Complete(TimeSpan elapsed) override {
        Step::Complete(elapsed);
        SequenceEnded.Raise(static_cast<Sequence&>(*this), elapsed);
    }

    std::vector<std::shared_ptr<Step>> _steps;
};

}  // namespace Veskar::Framework::Utils
