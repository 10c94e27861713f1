/*
 * Checks routines, coroutines that yield waits and go on in a later frame. A Teller component
 * writes each word with the number of the frame in which it was told, so the story shows order and
 * timing at once. The cases cover the kinds of wait, nested routines, owners that stop, hide or
 * vanish, failing tasks and advancing by hand.
 */
#include "engine/base/Routine.h"
#include "engine/base/Tasks.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

struct Teller : Component {
    void Tell(const std::string& word) { Story += word + "@" + std::to_string(Clock::FrameNumber()) + " "; }

    // The word is taken by value so that it lives in the coroutine frame; a reference to a
    // temporary would dangle after the wait.
    Routine TellAfter(Wait wait, std::string word) {
        co_yield wait;
        Tell(word);
    }

    template <class Action>
    Routine Nest(Action inner) {
        co_yield inner();
        Tell("outer");
        co_yield Wait::NextFrame();
        Tell("later");
    }

    std::string Story;
};

TEST(Routine, EachWaitEndsInItsFrameAndTiesGoToTheEarlierWaiter) {
    TestWorld world;
    auto& teller = world.Add<Teller>("Teller");
    // At half speed 0.05 seconds take twice as many frames: the unscaled wait ends in frame 3, the
    // scaled one in frame 6.
    Clock::SetTimeScale(0.5f);

    const RoutineHandle scaled = teller.StartRoutine(teller.TellAfter(Wait::Seconds(0.05f), "scaled"));
    teller.StartRoutine(teller.TellAfter(Wait::EndOfFrame(), "end"));
    teller.StartRoutine(teller.TellAfter(Wait::UnscaledSeconds(0.05f), "unscaled"));
    teller.StartRoutine(teller.TellAfter(Wait::Until([] { return Clock::FrameNumber() == 3; }), "until"));
    teller.StartRoutine(teller.TellAfter(Wait::Until([] { return true; }), "now"));
    teller.StartRoutine(teller.TellAfter(scaled, "handle"));
    teller.StartRoutine(teller.TellAfter(Wait::NextFrame(), "next"));
    world.RunFrames(10);

    // A condition that already holds costs no frame, and the routine waiting for a handle goes on
    // in the frame in which the other ends.
    EXPECT_EQ(teller.Story, "now@0 next@1 end@1 unscaled@3 until@3 scaled@6 handle@6 ");
}

TEST(Routine, AWaitBegunAtTheEndOfAFrameLastsToTheEndOfTheNext) {
    TestWorld world;
    auto& teller = world.Add<Teller>("Teller");
    // The teller is a parameter, not a capture: the lambda itself is gone after this statement,
    // while parameters are kept in the coroutine frame.
    teller.StartRoutine([](Teller& teller) -> Routine {
        co_yield teller.TellAfter(Wait::EndOfFrame(), "first");
        co_yield teller.TellAfter(Wait::EndOfFrame(), "second");
    }(teller));

    world.RunFrames(3);

    EXPECT_EQ(teller.Story, "first@1 second@2 ");
}

TEST(Routine, OneThatEndsItsOwnOwnerRunsOnToItsNextWait) {
    const std::function<void(Teller&)> endings[] = {[](Teller& teller) { teller.StopRoutines(); },
                                                    [](Teller& teller) { teller.GetObject().SetActive(false); },
                                                    [](Teller& teller) { teller.GetObject().Destroy(); }};
    for (const auto& end : endings) {
        TestWorld world;
        auto& teller = world.Add<Teller>("Teller");
        const auto inner = [](Teller& teller, std::function<void(Teller&)> end) -> Routine {
            end(teller);
            teller.Tell("inner");
            co_return;
        };

        // The owner ends its routines from within the inner one. Both parts still run up to the
        // next wait, NextFrame in Nest, and "later" is not reached.
        const RoutineHandle handle = teller.StartRoutine(teller.Nest([&] { return inner(teller, end); }));

        EXPECT_EQ(teller.Story, "inner@0 outer@0 ");
        EXPECT_FALSE(handle.IsRunning());
        world.RunFrames(2);
    }
}

TEST(Routine, GoesOnWhileDisabledButIsRefusedAndEndedWhileHidden) {
    TestWorld world;
    auto& teller = world.Add<Teller>("Teller");
    teller.SetEnabled(false);
    teller.StartRoutine(teller.TellAfter(Wait::NextFrame(), "disabled"));
    // Hiding the object ends this wait for good; showing it again does not bring it back.
    teller.StartRoutine(teller.TellAfter(Wait::Seconds(0.1f), "hidden"));
    world.RunFrames(1);

    teller.GetObject().SetActive(false);
    world.ExpectWarning("inactive object 'Teller'");
    teller.StartRoutine(teller.TellAfter(Wait::NextFrame(), "refused"));
    teller.GetObject().SetActive(true);
    world.Run(1);

    EXPECT_EQ(teller.Story, "disabled@1 ");
}

TEST(Routine, TheFailureOfATaskPassesThroughInnerRoutinesAndEndsOnlyThem) {
    TestWorld world;
    auto& teller = world.Add<Teller>("Teller");
    const TaskSource<> source;
    teller.StartRoutine(teller.Nest([&] { return teller.TellAfter(AnyTask(source.GetTask()), "never"); }));
    teller.StartRoutine(teller.TellAfter(Wait::NextFrame(), "other"));

    source.Fail(std::make_exception_ptr(Error("lost at sea")));
    world.RunFrames(3);

    world.ExpectError("lost at sea");
    EXPECT_EQ(teller.Story, "other@1 ");
}

TEST(Routine, AdvancedByHandItPassesOverItsWaits) {
    TestWorld world;
    Teller teller;
    Routine routine = teller.Nest([&] { return teller.TellAfter(Wait::Seconds(100), "inner"); });

    // Counts from 1 for the last call, which returns false. The calls stop at the inner wait, at
    // NextFrame after "outer", and at the end.
    int advances = 1;
    while (routine.Advance()) ++advances;

    EXPECT_EQ(advances, 3);
    EXPECT_EQ(teller.Story, "inner@0 outer@0 later@0 ");
}

}  // namespace
}  // namespace Orvane
