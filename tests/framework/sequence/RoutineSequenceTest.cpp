/*
 * Checks in which advance of a sequence its steps start and end. A sequence runs as a routine that
 * the test advances by hand, and its events and the pauses between advances are written into one
 * line of text to compare.
 */
#include "framework/sequence/RoutineSequence.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Utils::Coroutine::Sequence {
namespace {

using enum StepExecutionMode;
using Steps = std::vector<std::shared_ptr<BaseSequenceStep>>;

// Finishes on the advance with the number count: 1 yields nothing and ends at once, 2 yields once.
Routine TakeAdvances(int count) {
    while (--count > 0) co_yield Wait::Seconds(100);  // not honoured
}

std::shared_ptr<BaseSequenceStep> Step(const char* name, StepExecutionMode mode, int advances) {
    return std::make_shared<SequenceStep>(name, mode, TakeAdvances(advances));
}

/// What started and ended, with a bar between two advances.
std::string StoryOf(const Steps& steps) {
    std::string log;
    Sequence sequence("All", Blocking, steps);
    sequence.SequenceStepStarted.Subscribe([&](BaseSequenceStep& step) { log += "+" + step.Name(); });
    sequence.SequenceStepEnded.Subscribe([&](BaseSequenceStep& step, TimeSpan) { log += "-" + step.Name(); });
    // The last advance returns false and adds no bar, so four bars mean five advances.
    for (Routine run = sequence.Run(); run.Advance();) log += "|";
    return log;
}

TEST(RoutineSequence, SchedulesItsStepsAdvanceByAdvance) {
    TestWorld world;
    EXPECT_EQ(StoryOf({}), "+All-All");
    EXPECT_EQ(StoryOf({Step("A", Blocking, 1), Step("B", Blocking, 2)}), "+All+A-A|+B|-B-All");
    // B starts in the same advance as A, as A does not block. After B has ended, the sequence
    // keeps going until A finishes on the fifth advance.
    EXPECT_EQ(StoryOf({Step("A", Async, 5), Step("B", Blocking, 2)}), "+All+A+B|-B|||-A-All");
    // Steps of an inner sequence are reported by the outer one. A step without a routine starts
    // and ends within one advance.
    EXPECT_EQ(StoryOf({std::make_shared<Sequence>("In", Blocking, Steps{Step("A", Blocking, 2)}),
                       std::make_shared<SequenceStep>("Idle", Blocking)}),
              "+All+In+A|-A-In|+Idle-Idle-All");
}

}  // namespace
}  // namespace Veskar::Framework::Utils::Coroutine::Sequence
