#include "game/shell/BaseDeferredInitialiseService.h"

#include "framework/sequence/TaskSequence.h"

namespace Veskar::Game {

void BaseDeferredInitialiseService::Start() {
    _sequence = CreateSequence();
    // The end of the run, and not the sequence's own event: by then none of its code is running.
    _sequence->Run().WhenEnded(this, [this] { OnSequenceEnded(); });
}

std::shared_ptr<BaseDeferredInitialiseService::Sequence> BaseDeferredInitialiseService::InOrder(
    std::string name, std::initializer_list<Step> steps) {
    namespace Tasks = Framework::Utils::Tasks::Sequence;
    constexpr auto blocking = Tasks::StepExecutionMode::Blocking;

    std::vector<std::shared_ptr<Tasks::BaseSequenceStep>> made;
    for (const Step& step : steps)
        made.push_back(std::make_shared<Tasks::SequenceStep>(step.Name, blocking, step.StartWork));
    return std::make_shared<Sequence>(std::move(name), blocking, made);
}

void BaseDeferredInitialiseService::OnSequenceEnded() {
    _sequence.reset();
    const Event<> completed = std::exchange(DeferredCompletedEvent, {});
    completed.Raise();
}

}  // namespace Veskar::Game
