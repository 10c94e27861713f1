/*
 * Drives scene transitions frame by frame and checks the order of their steps, the lock that holds
 * a loaded scene, and recovery from a step that throws. The fixture records the name of every step
 * that starts, and advances the service and the world in turn.
 */
#include "framework/scenetransition/TransitionService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Framework::SceneTransition {
namespace {

struct Transition : testing::Test {
    Transition() {
        Scenes::Define("MainScene", [](SceneObject&) {});
        service.SequenceStepStarted.Subscribe([this](BaseSequenceStep& step) { started.push_back(step.Name()); });
        world.RunFrames();
    }

    void RunFrames(int count) {
        for (int frame = 0; frame < count; ++frame) {
            // The service moves first, then the frame passes. At 0.125 seconds a frame, the delay
            // of 0.5 takes four frames.
            service.Update();
            world.RunFrames();
        }
    }

    TestWorld world{{.Time = {.FrameLength = 0.125}}};
    TransitionService service;
    std::vector<std::string> started;
};

TEST_F(Transition, WaitsUntilTheNewSceneReleasesTheLock) {
    // There is no lock to take until a transition has reached that step.
    EXPECT_EQ(service.TryTearOffTransitionLock(), nullptr);
    service.LoadScene("MainScene", std::make_shared<TransitionDelay>(0.5f),
                      std::make_shared<TransitionDelay>(0, "After"));
    // Refused, not queued: GameScene is neither loaded later nor seen among the started steps.
    service.LoadScene("GameScene");
    world.ExpectWarning("Scene Transition already in progress. GameScene failed.");

    RunFrames(5);
    EXPECT_EQ(Scenes::ActiveName(), "");
    RunFrames(1);
    EXPECT_EQ(Scenes::ActiveName(), "MainScene");
    RunFrames(20);
    // However many frames pass, the transition stays at the lock until someone tears it off and
    // unlocks it.
    EXPECT_TRUE(service.IsLoading());

    service.TryTearOffTransitionLock()->Unlock();
    RunFrames(2);
    EXPECT_FALSE(service.IsLoading());
    EXPECT_THAT(started,
                testing::ElementsAre("TransitionSequence", "TransitionDelay", "SceneLoad", "TransitionLock", "After"));
}

TEST_F(Transition, AStepThatThrowsDoesNotBlockLaterOnes) {
    const auto fail = []() -> Routine { co_return throw Error("no curtain"); };
    service.LoadScene("MainScene",
                      std::make_shared<SequenceStep>("Curtain", Utils::StepExecutionMode::Blocking, fail()));
    // The step's error comes out of Update, and the service is free for another transition
    // afterwards.
    EXPECT_THROW(service.Update(), Error);
    EXPECT_FALSE(service.IsLoading());

    service.LoadScene("MainScene");
    // What the failed transition left behind is reported as an error, but the new scene is loaded
    // all the same.
    world.ExpectError("Already have an active transition");
    RunFrames(1);
    EXPECT_EQ(Scenes::ActiveName(), "MainScene");
}

}  // namespace
}  // namespace Veskar::Framework::SceneTransition
