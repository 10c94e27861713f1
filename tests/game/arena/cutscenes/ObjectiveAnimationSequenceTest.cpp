/*
 * Measures how long an ObjectiveAnimationSequence plays and which animations it leaves behind.
 * Author builds an egg with two animated children from JSON and must come first, as `egg` is empty
 * until then. Start runs a state's coroutine in `caller`, and SecondsOf waits for it to end and
 * returns the time taken. ShellState and YolkState then tell which child was really set going.
 */
#include <gtest/gtest.h>

#include "app/AllTypes.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "game/arena/cutscenes/ObjectiveAnimationSequence.h"
#include "player/animation/AnimationFSMMono.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

/// A shell with a clip of 0.5 s for "Spawn", and a yolk whose animator takes 0.25 + 1 s for "Win".
struct AnimationSequence : testing::Test {
    // `states` is pasted into the AnimationsSequence array, so it must be one or more JSON objects
    // separated by commas. "Win" reaches the yolk as the trigger "Completed", which starts the
    // transition to Burst.
    void Author(const std::string& states) {
        Assets::AddFile("Rise.json", R"({ "$type": "AnimationClip", "Length": 0.5 })");
        Assets::AddFile("Yolk.json", R"({ "$type": "AnimatorGraph",
            "States": [ { "Name": "Idle" }, { "Name": "Burst", "Length": 1 } ],
            "Transitions": [ { "To": "Burst", "When": ["Completed"], "Duration": 0.25 } ] })");
        Assets::AddFile("Egg.json", R"({ "Name": "Egg", "Children": [
            { "Name": "Shell", "Components": [ { "$type": "ClipPlayer" }, { "$type": "AnimationMono" },
                { "$type": "AnimationFSMMono", "States": { "Spawn": "@Rise" } } ] },
            { "Name": "Yolk", "Components": [ { "$type": "Animator", "Graph": "@Yolk" },
                { "$type": "AnimatorMono", "Animator": "@.", "StateTriggers": { "Win": "Completed" } } ] } ],
            "Components": [ { "$type": "ObjectiveAnimationSequence", "AnimationsSequence": [)" +
                                        states + "] } ] }");
        egg = Assets::Load<Template>("Egg")->Instantiate().GetComponent<ObjectiveAnimationSequence>();
    }

    // With `waits` false the routine ends at once while the sequence itself plays on.
    RoutineHandle Start(const std::string& state, bool waits = true) { return caller.Start(egg->Play(state, waits)); }

    // Reads the unscaled clock, so it still measures when the time scale is 0.
    double SecondsOf(const std::string& state) {
        const double start = Clock::UnscaledTime();
        const RoutineHandle playing = Start(state);
        EXPECT_TRUE(world.RunUntil([&] { return !playing.IsRunning(); }));
        return Clock::UnscaledTime() - start;
    }

    // Only the shell carries an AnimationFSMMono and only the yolk an Animator, so searching the
    // children finds the right one.
    std::string ShellState() const {
        return egg->GetObject().GetComponentInChildren<Framework::Animation::AnimationFSMMono>()->GetCurrentState();
    }
    std::string_view YolkState() const { return egg->GetObject().GetComponentInChildren<Animator>()->StateName(); }

    TestWorld world{{.Registrations = {RegisterAllTypes}}};
    RoutineSet caller;
    Ref<ObjectiveAnimationSequence> egg;
};

TEST_F(AnimationSequence, LastsUntilItsLastPieceHasPlayed) {
    Author(R"({ "StateId": "Spawn", "AnimationSequence": [
                  { "Delay": 1, "ElementsMinDelay": 0.2, "ElementsMaxDelay": 0.2, "Animators": ["@./Shell"] } ] },
              { "StateId": "Win", "AnimationSequence": [ { "Animators": ["@./Shell", "@./Yolk"] } ] },
              { "StateId": "Idling", "AnimationSequence": [ { "Delay": 9 } ] },
              { "StateId": "Idling", "AnimationSequence": [ { "Delay": 0.8 }, { "Delay": 0.4 } ] },
              { "StateId": "Failure", "AnimationSequence": [ { "Animators": ["@./Shell"] } ] })");

    // Spawn takes 1 + 0.2 + 0.5 = 1.7 s, its random delay being pinned by equal limits. Win lasts
    // as long as the yolk, 0.25 + 1, because the shell has no such state. Of the two Idling
    // entries the later one counts, and its delays run side by side, giving 0.8 and not 1.2.
    // Failure finds no animation and Unknown no entry, so both end at once.
    const std::pair<const char*, double> cases[] = {
        {"Spawn", 1.7}, {"Win", 1.25}, {"Idling", 0.8}, {"Failure", 0}, {"Unknown", 0}};
    // Accepts from 0.01 s too short to 0.11 s too long, which leaves room for the frames spent on
    // starting and ending.
    for (const auto& [state, seconds] : cases) EXPECT_NEAR(SecondsOf(state), seconds + 0.05, 0.06) << state;
    EXPECT_EQ(ShellState(), "Spawn");
    EXPECT_EQ(YolkState(), "Burst");
}

TEST_F(AnimationSequence, GoesOnInAPauseOnlyWithUnscaledTime) {
    Author(R"({ "StateId": "Activation", "HasUnscaledTime": true, "AnimationSequence": [ { "Delay": 1 } ] },
              { "StateId": "Idling", "AnimationSequence": [ { "Delay": 1 } ] })");
    Clock::SetTimeScale(0);

    EXPECT_NEAR(SecondsOf("Activation"), 1, 0.05);
    const RoutineHandle idling = Start("Idling");
    // Idling needs only 1 s, but in scaled time, which stands still here. It is still waiting
    // after 2 s.
    world.Run(2);
    EXPECT_TRUE(idling.IsRunning());
}

TEST_F(AnimationSequence, ANewStateCutsTheLastShortAndLetsItsWaiterGo) {
    Author(R"({ "StateId": "Spawn", "AnimationSequence": [ { "Delay": 1, "Animators": ["@./Shell"] } ] },
              { "StateId": "Win", "AnimationSequence": [ { "Delay": 1, "Animators": ["@./Yolk"] } ] })");
    const RoutineHandle spawning = Start("Spawn");

    EXPECT_FALSE(Start("Win", false).IsRunning());
    world.Run(2);
    EXPECT_FALSE(spawning.IsRunning());
    // Spawn was cut off within its delay of 1 s, so the shell never entered a state, though the
    // routine waiting for it did end.
    EXPECT_EQ(ShellState(), "");
    EXPECT_EQ(YolkState(), "Burst");
}

TEST_F(AnimationSequence, PlaysAtOnceWhenAskedAndWarnsOfMissingPieces) {
    Author(
        R"({ "StateId": "Spawn", "AnimationSequence": [ { "Delay": 5, "Animators": ["@./Yolk", null, "@./Shell"] } ] })");

    world.ExpectWarning("Element 1 for Spawn, object: Egg was null!");
    egg->Play("Spawn");
    // Play without a routine skips the delay of 5 s. The null in the middle is reported by its
    // index and doesn't keep the shell after it from playing; the yolk has no trigger for Spawn
    // and stays idle.
    EXPECT_EQ(ShellState(), "Spawn");
    EXPECT_EQ(YolkState(), "Idle");
    // Played as a routine, the same state takes its delay plus the shell's clip: 5 + 0.5 s.
    EXPECT_NEAR(SecondsOf("Spawn"), 5.5, 0.1);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
