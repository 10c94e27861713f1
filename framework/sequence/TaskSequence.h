#pragma once

// A named list of tasks, run in order. Work that fails never stops the sequence, and is not logged: its step completes
// like any other. Cancellation is coarse: the token is looked at when a step begins, and running work is left to end.
// A step that is destroyed while it waits ends its run as cancelled.

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Cancellation.h"
#include "engine/base/Task.h"
#include "framework/sequence/SequenceStepCore.h"

namespace Veskar::Framework::Utils::Tasks::Sequence {

using Utils::SequenceState;
using Utils::StepExecutionMode;

class BaseSequenceStep : public SequenceStepCore<BaseSequenceStep> {
public:
    /// Runs the step once. It may be run again when that has ended.
    virtual Task<> Run(CancellationToken token = {}) = 0;

protected:
    using SequenceStepCore::SequenceStepCore;
};

class SequenceStep : public BaseSequenceStep {
public:
    SequenceStep(std::string name, StepExecutionMode mode, std::function<AnyTask()> startWork);

    Task<> Run(CancellationToken token = {}) override;

private:
    std::function<AnyTask()> _task;
};

class Sequence : public SequenceCore<Sequence, BaseSequenceStep> {
public:
    using SequenceCore::SequenceCore;

    /// A run that is cancelled, or whose listener throws, stays `Pending` and raises no end events.
    Task<> Run(CancellationToken token = {}) override;
};

}  // namespace Veskar::Framework::Utils::Tasks::Sequence
