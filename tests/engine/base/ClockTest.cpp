/*
 * Checks how frames of real time are turned into fixed steps of game time. Each test sets a frame
 * length or time scale, runs the world, and compares the step count with the time that passed.
 * Pausing is tested both through the time scale and through the application.
 */
#include "engine/base/Clock.h"
#include "engine/device/Lifecycle.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

TEST(Clock, StepsFollowScaledTime) {
    const struct {
        float Scale;
        double FrameLength;
        int Steps;
    } cases[] = {{1, 1.0 / 60, 150}, {2, 1.0 / 60, 300}, {0, 1.0 / 60, 0}, {1, 1, 50}};
    // A step is 0.02 seconds, so 3 seconds give 150 steps. In the last case each one-second frame
    // counts for at most 1/3 second of game time, which leaves 1 second or 50 steps.
    for (const auto& [scale, frameLength, steps] : cases) {
        TestWorld world({.Time = {.FrameLength = frameLength}});
        Clock::SetTimeScale(scale);
        const DateTime start = Clock::UtcNow();

        world.Run(3);

        EXPECT_EQ(Clock::StepNumber(), steps) << scale << " " << frameLength;
        EXPECT_NEAR((Clock::UtcNow() - start).TotalSeconds(), 3, 1e-6);
    }
}

// A frame of 0.1 seconds holds five steps. The first one stops time, so the other four are dropped
// and not made up later: one more frame leads to 1 + 5 = 6.
TEST(Clock, PausingInAStepDropsTheStepsStillDue) {
    TestWorld world({.Time = {.FrameLength = 0.1}});
    const Subscription pauser = world.GetWorld().OnStepEnded.Subscribe([] {
        // During a step, FrameTime reads as the step's length, not the frame's.
        EXPECT_EQ(Clock::FrameTime(), Clock::StepLength);
        EXPECT_DOUBLE_EQ(Clock::GameTime(), 0.02);
        Clock::SetTimeScale(0);
    });
    world.RunFrames(2);
    EXPECT_EQ(Clock::StepNumber(), 1);

    world.GetWorld().OnStepEnded.Unsubscribe(pauser);
    Clock::SetTimeScale(1);
    world.RunFrames(1);
    EXPECT_EQ(Clock::StepNumber(), 6);
}

TEST(Clock, GoesOnWithoutFramesWhileTheApplicationIsPaused) {
    TestWorld world;
    const Stopwatch stopwatch = Stopwatch::StartNew();
    Lifecycle::SetPaused(true);
    world.Run(5);
    EXPECT_EQ(Clock::FrameNumber(), 0);
    EXPECT_NEAR(stopwatch.Seconds(), 5, 1e-6);

    Lifecycle::SetPaused(false);
    world.RunFrames(1);
    // The first frame after the pause spans all of it in unscaled time, while the scaled frame
    // time is capped at 1/3 second.
    EXPECT_GT(Clock::UnscaledFrameTime(), 5);
    EXPECT_FLOAT_EQ(Clock::FrameTime(), 1.f / 3);
}

}  // namespace
}  // namespace Orvane
