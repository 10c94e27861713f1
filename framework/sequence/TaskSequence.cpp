#include "framework/sequence/TaskSequence.h"

namespace Veskar::Framework::Utils::Tasks::Sequence {

SequenceStep::SequenceStep(std::string name, StepExecutionMode mode, std::function<AnyTask()> startWork)
    : BaseSequenceStep(std::move(name), mode), _task(std::move(startWork)) {}

Task<> SequenceStep::Run(CancellationToken token) {
    token.ThrowIfCancelled();
    const Ref self(this);
    Start();
    const Stopwatch stopwatch = Stopwatch::StartNew();
    try {
        co_await _task();
    } catch (...) {
        // Work reports its own trouble; the steps behind it must still get their turn.
    }
    if (!self) throw CancelledError();
    Complete(Elapsed(stopwatch));
}

Task<> Sequence::Run(CancellationToken token) {
    token.ThrowIfCancelled();
    const Ref self(this);
    Start();
    const Stopwatch stopwatch = Stopwatch::StartNew();

    std::vector<Task<>> asynchronous;
    for (const auto& step : _steps) {
        if (step->ExecutionMode() == StepExecutionMode::Async) {
            asynchronous.push_back(step->Run(token));
        } else {
            co_await step->Run(token);
        }
        if (!self) throw CancelledError();
    }
    for (const Task<>& task : asynchronous) co_await task;

    if (!self) throw CancelledError();
    Complete(Elapsed(stopwatch));
}

}  // namespace Veskar::Framework::Utils::Tasks::Sequence
