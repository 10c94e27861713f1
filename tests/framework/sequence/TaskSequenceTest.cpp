/*
 * Runs sequences whose steps are tasks and compares a log of their events, with the elapsed
 * seconds of each step. The fixture builds a sequence, subscribes to it and runs it, while the
 * world's clock moves the delays along. Covered are waiting, failing work, cancellation and
 * destruction in the middle of a run.
 */
#include "engine/base/Format.h"
#include "engine/base/Tasks.h"
#include "framework/sequence/TaskSequence.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils::Tasks::Sequence {
namespace {

using enum StepExecutionMode;

std::shared_ptr<BaseSequenceStep> Step(const char* name, StepExecutionMode mode, double seconds) {
    // The delay is made when the step calls this function, so its time counts from the start of
    // the step.
    return std::make_shared<SequenceStep>(name, mode, [seconds] { return Delay(seconds); });
}

struct TaskSequence : testing::Test {
    Task<> Run(std::vector<std::shared_ptr<BaseSequenceStep>> steps, CancellationToken token = {}) {
        sequence = std::make_unique<Sequence>("All", Blocking, std::move(steps));
        sequence->SequenceStarted.Subscribe([this] { log += "( "; });
        sequence->SequenceStepStarted.Subscribe([this](BaseSequenceStep& step) { log += "+" + step.Name() + " "; });
        sequence->SequenceStepEnded.Subscribe([this](BaseSequenceStep& step, TimeSpan elapsed) {
            log += Format("-{0}:{1} ", step.Name(), elapsed.Seconds());
        });
        sequence->SequenceEnded.Subscribe([this] { log += ")"; });
        return sequence->Run(token);
    }

    // A sixteenth is exact in binary, so frames add up to whole seconds and the log shows 1 or 3
    // without a remainder.
    TestWorld world{{.Time = {.FrameLength = 1.0 / 16}}};
    std::string log;
    // Declared last and therefore destroyed first, while the log that its callbacks write to still
    // exists.
    std::unique_ptr<Sequence> sequence;
};

TEST_F(TaskSequence, WaitsForBlockingStepsAtOnceAndForTheOthersAtItsEnd) {
    const auto inner = std::make_shared<Sequence>("Inner", Blocking, std::vector{Step("C", Blocking, 1)});
    const Task<> run = Run({Step("A", Blocking, 1), Step("B", Async, 3), inner});
    world.Run(5);
    // A takes second 0 to 1. B then starts and runs until 4 without holding up Inner, which ends
    // at 2. All waits for B and so lasts 4.
    EXPECT_EQ(log, "( +All +A -A:1 +B +Inner +C -C:1 -Inner:1 -B:3 -All:4 )");
    EXPECT_TRUE(run.HasSucceeded());
    EXPECT_EQ(sequence->State(), SequenceState::Completed);
}

TEST_F(TaskSequence, GoesOnAfterWorkThatFails) {
    const auto fail = []() -> Task<> { co_return throw Error("offline"); };
    Run({std::make_shared<SequenceStep>("A", Blocking, fail), std::make_shared<SequenceStep>("B", Blocking, nullptr)});
    // A failure ends the step like a success, and a step without work ends too. Nothing here
    // waits, so the log is complete without running the world.
    EXPECT_EQ(log, "( +All +A -A:0 +B -B:0 -All:0 )");
}

TEST_F(TaskSequence, LetsRunningWorkEndWhenItIsCancelled) {
    const CancellationSource source;
    const Task<> run = Run({Step("A", Blocking, 1), Step("B", Blocking, 1)}, source.Token());
    source.Cancel();
    world.Run(3);
    EXPECT_TRUE(run.IsCancelled());
    // A token that is already cancelled stops a run before its first event, so the log gains
    // nothing.
    EXPECT_TRUE(sequence->Run(source.Token()).IsCancelled());
    // A's delay runs out and is reported, but B does not start, and neither All nor the sequence
    // reports an end.
    EXPECT_EQ(log, "( +All +A -A:1 ");
    EXPECT_EQ(sequence->State(), SequenceState::Pending);
}

TEST_F(TaskSequence, MayBeDestroyedWhileItWaits) {
    const Task<> run = Run({Step("A", Async, 2), Step("B", Blocking, 1), Step("C", Blocking, 1)});
    // A and B are both waiting at this point. The task outlives the sequence and ends as
    // cancelled.
    sequence.reset();
    world.Run(3);
    EXPECT_TRUE(run.IsCancelled());
}

}  // namespace
}  // namespace Veskar::Framework::Utils::Tasks::Sequence
