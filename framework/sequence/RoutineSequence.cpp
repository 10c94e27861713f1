#include "framework/sequence/RoutineSequence.h"

namespace Veskar::Framework::Utils::Coroutine::Sequence {

namespace {

bool LetsNextStepStart(const BaseSequenceStep& step) {
    return step.ExecutionMode() == StepExecutionMode::Async || step.State() == SequenceState::Completed;
}

}  // namespace

SequenceStep::SequenceStep(std::string name, StepExecutionMode mode, Routine work)
    : BaseSequenceStep(std::move(name), mode), _task(std::move(work)) {}

Routine SequenceStep::Run() {
    Start();
    const Stopwatch stopwatch = Stopwatch::StartNew();
    while (_task.Advance()) co_yield Wait::NextFrame();
    Complete(Elapsed(stopwatch));
}

Routine Sequence::Run() {
    Start();
    const Stopwatch stopwatch = Stopwatch::StartNew();

    std::vector<Routine> active;
    std::size_t next = 0;
    bool hasNext = !_steps.empty();
    while (true) {
        while (hasNext && (next == 0 || LetsNextStepStart(*_steps[next - 1]))) {
            BaseSequenceStep& step = *_steps[next++];
            step.Reset();
            active.push_back(step.Run());
            hasNext = next < _steps.size();
        }
        for (Routine& routine : active) routine.Advance();
        std::erase_if(active, [](const Routine& routine) { return routine.HasEnded(); });

        if (active.empty() && !hasNext) break;
        co_yield Wait::NextFrame();
    }
    Complete(Elapsed(stopwatch));
}

}  // namespace Veskar::Framework::Utils::Coroutine::Sequence
