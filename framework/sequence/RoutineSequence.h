#pragma once

// A named list of routines, run in order by one routine that its owner advances once a frame. Each running step moves
// exactly once an advance: what it yields is not honoured, so a step that waits counts frames or time itself. The step
// behind a blocking one starts one advance after that has ended. A failure reaches whoever advances the sequence.

#include <memory>
#include <vector>

#include "engine/base/Routine.h"
#include "framework/sequence/SequenceStepCore.h"

namespace Veskar::Framework::Utils::Coroutine::Sequence {

using Utils::SequenceState;
using Utils::StepExecutionMode;

class BaseSequenceStep : public SequenceStepCore<BaseSequenceStep> {
public:
    /// The step must outlive the routine.
    virtual Routine Run() = 0;
    void Reset() { _state = SequenceState::Pending; }

protected:
    using SequenceStepCore::SequenceStepCore;
};

class SequenceStep : public BaseSequenceStep {
public:
    /// Without work the step starts and completes in one advance.
    SequenceStep(std::string name, StepExecutionMode mode, Routine work = {});

    Routine Run() override;

protected:
    Routine _task;  ///< a subclass may set it in its constructor
};

/// Made for one run. An empty one completes at its first advance.
class Sequence : public SequenceCore<Sequence, BaseSequenceStep> {
public:
    using SequenceCore::SequenceCore;

    /// A run that has reached its last step does not take up one that is added later.
    using SequenceCore::Add;

    Routine Run() override;
};

}  // namespace Veskar::Framework::Utils::Coroutine::Sequence
