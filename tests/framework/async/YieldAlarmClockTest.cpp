#include "framework/async/AsyncAwaitUtils.h"
#include "framework/async/YieldAlarmClock.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::Async {
namespace {

TEST(YieldAlarmClock, SpreadsACollectionOverFrames) {
    TestWorld world;
    YieldAlarmClock clock(200);
    std::vector<std::int64_t> frames;
    world.Await(clock.IterateThroughYieldableCollection(std::vector{0.1, 0.1, 0.3, 0.1, 0.05}, [&](double seconds) {
        frames.push_back(Clock::FrameNumber());
        Clock::PassTime(seconds);
    }));
    EXPECT_THAT(frames, testing::ElementsAre(0, 0, 1, 2, 2));
}

TEST(YieldAlarmClock, BeginsANewSliceWhenTheYieldHasEnded) {
    TestWorld world({.Time = {.FrameLength = 0.05}});
    std::vector<std::string> told;
    YieldAlarmClock clock(200, true, "", [&](const std::string& line) { told.push_back(line); });
    Clock::PassTime(0.199);
    EXPECT_TRUE(clock.YieldIfDue().HasEnded());

    Clock::PassTime(0.001);
    const Task<> yield = clock.YieldIfDue();
    clock.AcknowledgeYield();
    EXPECT_FALSE(yield.HasEnded());
    world.RunFrames();
    EXPECT_TRUE(yield.HasEnded());

    Clock::PassTime(0.199);
    EXPECT_FALSE(clock.ShouldYield());
    Clock::PassTime(0.001);
    EXPECT_TRUE(clock.ShouldYield(false));
    clock.Finish();
    EXPECT_THAT(told,
                testing::ElementsAre(
                    "YieldAlarmClock should yield because current time 200 ms > scheduled yield time 200 ms.",
                    "YieldAlarmClock yielding at 200 ms.", "YieldAlarmClock already yielding at 200.",
                    "YieldAlarmClock resuming after 50 ms.", "YieldAlarmClock finished after a total of 450 ms."));
}

TEST(AsyncAwaitUtils, ReportsAFailureOnceEvenWhileTheTaskIsHeld) {
    TestWorld world;
    {
        const TaskSource<int> failing, cancelled;
        Utils::AsyncAwaitUtils::EnsureErrorReport(failing.GetTask());
        Utils::AsyncAwaitUtils::EnsureErrorReport(cancelled.GetTask());
        failing.Fail(std::make_exception_ptr(Error("offline")));
        cancelled.Cancel();
        EXPECT_EQ(world.CountLogged("offline"), 1);
    }
    world.ExpectError("offline");
    EXPECT_EQ(world.CountLogged("offline"), 1);
}

}  // namespace
}  // namespace Veskar::Framework::Async
