/*
 * Tests the frame counter that keeps one number per second, and the service that holds one such
 * record for the session and one for gameplay. Time moves only by the test clock, so a second has
 * exactly the frames that a test plays in it. The service tests pass data from one tracker to the
 * next through the stored preferences.
 */
#include "analytics/diagnostics/PerformanceTrackerService.h"
#include "engine/device/Device.h"
#include "engine/device/Lifecycle.h"
#include "engine/device/Preferences.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Performance {
namespace {

using testing::ElementsAre;

// The frames come before the clock moves, so they belong to the second that then ends. A 0 plays a
// second without a frame.
void PlaySeconds(FrameRateRingBuffer& buffer, std::initializer_list<int> framesOfEach) {
    for (const int frames : framesOfEach) {
        for (int frame = 0; frame < frames; ++frame) buffer.Update();
        Clock::PassTime(1);
    }
}

TEST(FrameRateRingBuffer, SumsUpItsSeconds) {
    TestWorld world;
    const struct {
        std::vector<int> Seconds;
        // The percentiles are taken from the sorted seconds without the zeros, while the mean
        // counts them: {60, 0, 58} has the mean 118 / 3, but 58 as its lowest. Reading ends at -1,
        // so the 90 behind it does not count. The medians fit an index of half the count, rounded
        // to the even number on a tie: 1.5 becomes 2 and picks 30 from {10, 20, 30}, and 2.5
        // becomes 2 as well.
        float Mean, First, Median;
    } cases[] = {{{40, 10, 30, 20}, 25, 10, 30},   {{10, 20, 30}, 20, 10, 30}, {{10, 20, 30, 40, 50}, 30, 10, 30},
                 {{60, 0, 58}, 118.f / 3, 58, 60}, {{7, -1, 90}, 7, 7, 7},     {{0, 0}, -1, -1, -1}};
    for (const auto& [seconds, mean, first, median] : cases) {
        PerformanceDiagnostic summary{-1, -1, -1, -1};
        FrameRateRingBuffer(8, seconds).UpdateDiagnostics(summary);
        EXPECT_FLOAT_EQ(summary.meanFPS, mean);
        EXPECT_EQ(summary.percentile1FPS, first);
        EXPECT_EQ(summary.percentile50FPS, median);
    }
}

TEST(FrameRateRingBuffer, WrapsAfterAFullWindowWasRestoredAndSkipsTheTimeOfAPause) {
    TestWorld world;
    // Five seconds for a window of four: the fifth is left out, and writing begins again at the
    // first place.
    FrameRateRingBuffer buffer(4, std::vector{1, 2, 3, 4, 5});
    buffer.Start();
    PlaySeconds(buffer, {30, 0});
    Lifecycle::SetPaused(true);
    Clock::PassTime(100);
    Lifecycle::SetPaused(false);
    PlaySeconds(buffer, {50});
    buffer.Stop();
    // The 100 seconds of the pause take no place, and the 4 is what remains of the restored data.
    EXPECT_THAT(buffer.Buffer(), ElementsAre(30, 0, 50, 4));

    buffer.Start();
    EXPECT_THAT(buffer.Buffer(), testing::Each(FrameRateRingBuffer::Unwritten));
}

TEST(PerformanceTrackerService, WhatIsSavedSeedsTheNextLaunchAndCanBeMailed) {
    TestWorld world;
    // A text where a list belongs makes the stored data unreadable. The tracker warns and begins
    // with nothing, as the single 60 saved below shows.
    Preferences::SetText("GAMEPLAY_PERFORMANCE_DATA", R"({"trackedFrames": "many"})");
    world.ExpectWarning(R"(The stored "GAMEPLAY_PERFORMANCE_DATA" cannot be read)");
    const auto playASecond = [](PerformanceTrackerService& tracker, int frames) {
        while (frames-- > 0) tracker.HandleUpdate(0);
        Clock::PassTime(1);
    };
    PerformanceTrackerService first;
    playASecond(first, 20);
    first.StartGameplayTracking();
    playASecond(first, 60);
    EXPECT_FALSE(Preferences::Has("SESSION_PERFORMANCE_DATA"));
    first.Save();
    EXPECT_EQ(
        Preferences::GetText("GAMEPLAY_PERFORMANCE_DATA"),
        R"({"meanFPS":60.0,"percentile1FPS":60.0,"percentile5FPS":60.0,"percentile50FPS":60.0,"trackedFrames":[60]})");

    PerformanceTrackerService second;
    playASecond(second, 40);
    second.Save();
    // The 20 and 60 come from the first tracker and the 40 from this one, in ascending order.
    EXPECT_THAT(second.SessionDiagnostics().trackedFrames, ElementsAre(20, 40, 60));
    playASecond(second, 10);
    second.Save();
    // A save ends the record, so the next one holds just the second played since. Gameplay was not
    // started here and keeps its restored 60.
    EXPECT_THAT(second.SessionDiagnostics().trackedFrames, ElementsAre(10));
    EXPECT_THAT(second.GamePlayDiagnostics().trackedFrames, ElementsAre(60));

    std::string link;
    Device::Settings().OpenLink = [&](const std::string& address) { link = address; };
    second.OnApplicationLoadingComplete();
    second.SendReportEmail();
    // Four seconds have been played by now, two with each tracker, and that is the load time at
    // the head of the report.
    EXPECT_THAT(link,
                testing::StartsWith("mailto:?subject=Performance%20Report&body=%7B%0A%20%20%22loadTime%22%3A%204"));
}

}  // namespace
}  // namespace Veskar::Performance
