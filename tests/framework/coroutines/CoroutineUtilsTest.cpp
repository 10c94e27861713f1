#include "framework/coroutines/CoroutineUtils.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Coroutines::CoroutineUtils {
namespace {

using testing::ElementsAre;

struct Routines : testing::Test {
    Routines() { world.RunFrames(); }

    Callback Note(const char* text) {
        return [this, text] { log += text; };
    }

    /// The log of a run to its end, with a bar for each frame.
    std::string StoryOf(Routine routine) {
        for (const RoutineHandle run = owner.StartRoutine(std::move(routine)); run.IsRunning(); world.RunFrames()) {
            log += "|";
        }
        return std::exchange(log, {});
    }

    TestWorld world{{.Time = {.FrameLength = 0.25}}};
    Component& owner = world.Add<Component>("Owner");
    std::string log;
};

TEST_F(Routines, WaitNoLongerThanTheyMust) {
    EXPECT_EQ(StoryOf(WaitOn([] { return true; }, Note("done"))), "done");
    EXPECT_EQ(StoryOf(WaitFor(0, Note("done"))), "done");
    EXPECT_EQ(StoryOf(WaitFor(0.5f, Note("done"))), "||done");
    EXPECT_EQ(StoryOf(WaitUsingDeltaTime(0)), "");
    EXPECT_EQ(StoryOf(WaitUsingDeltaTime(0.6f)), "|||");
}

TEST_F(Routines, ReportFractionsAndCompleteAFrameLater) {
    const auto noteFraction = [this](float fraction) { log += std::to_string(static_cast<int>(fraction * 100)); };
    EXPECT_EQ(StoryOf(NormalisedTimeFunction(0.5f, noteFraction, Note("done"))), "50|100|done");
    EXPECT_EQ(StoryOf(NormalisedTimeFunction(0, noteFraction, Note("done"))), "100|done");
    EXPECT_EQ(StoryOf(NormalisedTimeFunction(-1, noteFraction, Note("done"))), "done");
}

TEST_F(Routines, EaseAMoveOntoItsTarget) {
    Transform& coin = owner.GetTransform();
    int arrived = 0;
    std::vector<float> way;
    Routine move = MoveTo(7, coin, {8, 0, 0}, 1, [&](int item) { arrived = item; });
    while (!move.HasEnded()) {
        move.Advance();
        way.push_back(coin.LocalPosition().x);
    }
    EXPECT_THAT(way, ElementsAre(1, 4, 7, 8));
    EXPECT_EQ(arrived, 7);
}

TEST_F(Routines, Combine) {
    const auto three = [&] {
        return ListOf(WaitFor(0.25f, Note("a")), WaitFor(0.75f, Note("b")), WaitFor(0.5f, Note("c")));
    };
    EXPECT_EQ(StoryOf(RunSequenceWithCallback(owner, Note("!"), three())), "|a|||b||c!");
    EXPECT_EQ(StoryOf(RunSetWithCallback(owner, Note("!"), three())), "|a|c|b!");
    EXPECT_EQ(
        StoryOf(RunInMixedSequence(owner, ListOf<RoutineOrCallback>(Note("a"), Callback(), WaitFor(0, Note("b"))))),
        "a|b");
    EXPECT_EQ(StoryOf(RunAsync(owner, ListOf(WaitFor(0, Note("a")), WaitFor(9, Note("b"))))), "a|");
}

TEST_F(Routines, PassOnTheFailureOfATaskButNotItsCancellation) {
    const TaskSource<> failing, cancelled;
    Routine waiting = WaitForTaskToComplete(failing.GetTask());
    EXPECT_TRUE(waiting.Advance());
    failing.Fail(std::make_exception_ptr(Error("offline")));
    EXPECT_THROW(waiting.Advance(), Error);

    cancelled.Cancel();
    EXPECT_FALSE(WaitForTaskToComplete(cancelled.GetTask()).Advance());
}

}  // namespace
}  // namespace Veskar::Framework::Coroutines::CoroutineUtils
