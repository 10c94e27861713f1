/*
 * Checks tasks on the main thread and on workers: when they run, how failures and cancelling
 * travel, and what happens to them at quit. TestWorld drives the clock, so waits are counted in
 * frames and virtual seconds, and some coroutines write into strings to show the order of events.
 */
#include <thread>

#include "engine/base/ScopeExit.h"
#include "engine/base/Tasks.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

Task<int> Double(Task<int> number) {
    co_return 2 * co_await number;
}

Task<> FailAfter(double seconds, const char* text) {
    co_await Delay(seconds);
    throw Error(text);
}

TEST(Task, RunsInsideTheCallUpToItsFirstRealWait) {
    TestWorld world;
    EXPECT_EQ(Double(Double(CompletedTask(3))).Result(), 12);

    const TaskSource<int> source;
    const Task<int> task = Double(Double(source.GetTask()));
    EXPECT_THROW(task.Result(), InvalidOperationError);
    // Succeed resumes both waiting coroutines before it returns: 5 doubled twice is 20.
    source.Succeed(5);
    EXPECT_EQ(task.Result(), 20);
}

TEST(Task, OnlyAFailureThatNobodyAwaitsIsLoggedAndOnce) {
    TestWorld world;
    FailAfter(0.1, "forgotten");
    // WhenAll waits for the longest task although one fails after 0.2 seconds, so it is still open
    // at 0.4.
    const Task<> all = WhenAll({FailAfter(0.2, "awaited"), Delay(0.5)});

    world.Run(0.4);
    EXPECT_FALSE(all.HasEnded());
    world.Run(0.1);

    EXPECT_EQ(MessageOf(all.Failure()), "awaited");
    world.ExpectError("forgotten");
    EXPECT_EQ(world.CountLogged("forgotten"), 1);
}

TEST(Task, DelaysRunOnInAPausedGameAndEndAtOnceWhenCancelled) {
    TestWorld world;
    Clock::SetTimeScale(0);
    const CancellationSource cancellation;
    const Task<> brief = Delay(0.1f), endless = WhenAll({Delay(100, cancellation.Token())});
    // The result is the index of the task that ended first; brief stands at 1.
    const Task<int> first = WhenAny({endless, brief});

    world.RunFrames(5);
    EXPECT_FALSE(first.HasEnded());
    world.RunFrames(1);
    EXPECT_EQ(first.Result(), 1);
    EXPECT_FALSE(endless.HasEnded());

    cancellation.Cancel();
    EXPECT_TRUE(endless.IsCancelled());
}

TEST(Task, AFrameOnTheVirtualClockWaitsForWorkers) {
    TestWorld world;
    const Task<bool> ranElsewhere = RunOnWorker([] {
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        Log::Info("from afar");
        return !MainThread::IsCurrent();
    });
    const Task<> failing = RunOnWorker([] { throw Error("broken"); });

    world.RunFrames(1);

    EXPECT_TRUE(ranElsewhere.Result());
    EXPECT_EQ(MessageOf(failing.Failure()), "broken");
    EXPECT_EQ(world.LogText(), "from afar\n");
}

Task<> LendToWorker(std::string& story) {
    // Runs when the coroutine ends or is dropped. The worker writes to the same string by
    // reference, so the drop has to come after its work.
    const ScopeExit leaving([&] { story += "dropped"; });
    co_await RunOnWorker([&] {
        std::this_thread::sleep_for(std::chrono::milliseconds(30));
        story += "worked ";
    });
    story += "resumed ";
}

TEST(Task, IsDroppedAtQuitOnlyWhenItsWorkerHasEnded) {
    TestWorld world;
    std::string story;
    LendToWorker(story);

    world.Quit();

    // "resumed" is missing: at quit the coroutine is dropped, not continued.
    EXPECT_EQ(story, "worked dropped");
}

TEST(Task, WhatPostedWorkPostsWaitsOneFrameMore) {
    TestWorld world;
    std::vector<std::int64_t> frames;
    MainThread::Post([&] {
        frames.push_back(Clock::FrameNumber());
        MainThread::Post([&] { frames.push_back(Clock::FrameNumber()); });
    });

    world.RunFrames(3);

    EXPECT_THAT(frames, testing::ElementsAre(1, 2));
}

Task<> PassThrough(TaskGate& gate, std::string& story, char name) {
    const auto pass = co_await gate.Enter();
    // Declared after pass and therefore destroyed before it: the dot is written before the gate
    // lets the next one in.
    const ScopeExit leaving([&] { story += '.'; });
    story += name;
    co_await NextFrame();
    if (name == 'a') throw CancelledError();
}

TEST(TaskGate, LetsOneThroughAtATimeAndNobodyAtQuit) {
    TestWorld world;
    TaskGate gate;
    std::string story;
    for (const char name : {'a', 'b', 'c', 'd'}) PassThrough(gate, story, name);

    // The first frame ends a, whose exception still opens the gate, and lets b in; the second ends
    // b and lets c in.
    world.RunFrames(2);
    EXPECT_EQ(story, "a.b.c");

    world.Quit();
    EXPECT_EQ(story, "a.b.c.");
}

}  // namespace
}  // namespace Orvane
