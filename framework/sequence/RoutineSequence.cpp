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

Sequence::Sequence(std::string name, StepExecutionMode mode,
                   const std::vector<std::shared_ptr<BaseSequenceStep>>& steps)
    : BaseSequenceStep(std::move(name), mode) {
    for (const auto& step : steps) Add(step);
}

void Sequence::Add(std::shared_ptr<BaseSequenceStep> step) {
    ForwardEventsOf(*step);
    _scheduledSequenceSteps.push_back(std::move(step));
}

Routine Sequence::Run() {
    Start();
    const Stopwatch stopwatch = Stopwatch::StartNew();

    std::vector<Routine> active;
    std::size_t next = 0;
    bool hasNext = !_scheduledSequenceSteps.empty();
    while (true) {
        while (hasNext && (next == 0 || LetsNextStepStart(*_scheduledSequenceSteps[next - 1]))) {
            BaseSequenceStep& step = *_scheduledSequenceSteps[next++];
            step.Reset();
            active.push_back(step.Run());
            hasNext = next < _scheduledSequenceSteps.size();
        }
        for (Routine& routine : active) routine.Advance();
        std::erase_if(active, [](const Routine& routine) { return routine.HasEnded(); });

        if (active.empty() && !hasNext) break;
        co_yield Wait::NextFrame();
    }
    Complete(Elapsed(stopwatch));
}

void Sequence::Start() {
    SequenceStarted.Raise(*this);
    BaseSequenceStep::Start();
}

void Sequence::Complete(TimeSpan elapsed) {
    BaseSequenceStep::Complete(elapsed);
    SequenceEnded.Raise(*this, elapsed);
}

}  // namespace Veskar::Framework::Utils::Coroutine::Sequence
