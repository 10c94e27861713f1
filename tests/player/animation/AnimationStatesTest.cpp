/*
 * Plays small clips on spawned objects and reads the result from a puppet, whose Amount is moved
 * by tracks and whose Said collects the texts of events. The fixture registers the clips, a test
 * spawns components from JSON and then steps the world in frames of 0.1 s. Covered are named
 * states, skipping, clips that ignore the time scale, attract loops, material flashes, event
 * relays and the awaitable handler. Exact values depend on the frame length, so changing it would
 * shift many of them.
 */
#include "engine/render/Material.h"
#include "engine/ui/Picture.h"
#include "player/animation/AnimationEventUtils.h"
#include "player/animation/AnimationFSMMono.h"
#include "player/animation/AnimationHandler.h"
#include "player/animation/AnimationUtils.h"
#include "player/animation/OrvaneEventAnimationTimelineListener.h"
#include "player/animation/Types.h"
#include "tests/engine/animation/AnimationWorld.h"

namespace Veskar::Framework::Animation {
namespace {

using Game::Scene::Animations::AnimationHandler;

// Offers the operation name that a clip uses to play a sound, and only counts the calls.
struct SoundStandIn : Component {
    void PlaySfxWithData() { ++Plays; }
    int Plays = 0;
};

class AnimationStates : public AnimationWorld {
protected:
    AnimationStates() : AnimationWorld({RegisterTypes}) {
        // Amount rises from 0 to 10 in one second, so a tenth of it is the clip time in seconds.
        // The events b and c lie in the same frame, which shows whether several due at once are
        // sent in order and once each.
        AddClip("Enter", R"("Tracks": [{ "Property": "Puppet.Amount", "Keys": [[0, 0], [1, 10]] }], "Events": [
            { "Time": 0, "Operation": "Say", "Text": "a" }, { "Time": 0.52, "Operation": "Say", "Text": "b" },
            { "Time": 0.54, "Operation": "Say", "Text": "c" }])");
        AddClip("Idle", R"("Length": 2, "Wrap": "Loop")");
    }

    // The extra text goes straight behind the last component and must therefore begin with a
    // comma.
    AnimationFSMMono& SpawnPopup(const std::string& more = "") {
        return *Spawn(R"({ "$type": "ClipPlayer", "Clips": ["@Test/Enter"] },
            { "$type": "AnimationFSMMono", "States": { "Enter": "@Test/Enter", "Idle": "@Test/Idle" } })" +
                      more)
                    .GetComponent<AnimationFSMMono>();
    }
};

TEST_F(AnimationStates, IgnoreAStateTheyDoNotHave) {
    AnimationFSMMono& popup = SpawnPopup();
    popup.GoToState("Enter");
    // An unknown name leaves the running state alone, neither stopping it nor changing its name.
    popup.GoToState("Exit");

    EXPECT_TRUE(popup.IsPlaying());
    EXPECT_EQ(popup.GetCurrentState(), "Enter");
    EXPECT_EQ(popup.TryGetDurationOfState("Idle"), 2);
    EXPECT_FALSE(popup.TryGetDurationOfState("Exit"));
}

TEST_F(AnimationStates, SkipToTheLastPose) {
    AnimationFSMMono& popup = SpawnPopup();
    popup.SkipToStateEnd("Enter");
    world.RunFrames(2);

    EXPECT_EQ(puppet->Amount, 10);
    // Skipping applies the last keys but sends none of the events passed over.
    EXPECT_EQ(puppet->Said, "");
    EXPECT_FALSE(popup.IsPlaying());
    EXPECT_EQ(popup.GetCurrentState(), "Enter");

    // Moves the puppet away from the final pose, so that only the second skip can bring back 10.
    puppet->Amount = 0;
    AnimationUtils::SkipCurrentClip(*popup.GetComponent<ClipPlayer>());
    EXPECT_EQ(puppet->Amount, 10);
}

TEST_F(AnimationStates, TakeASpeedAndStartForOnePlayingOnly) {
    AnimationFSMMono& popup = SpawnPopup();
    // Starts at 0.5 with double speed: one frame of 0.1 s adds 0.2, so the clip stands at 0.7 and
    // Amount at 7.
    ASSERT_TRUE(popup.TryGoToState("Enter", 2, 0.5f));
    world.RunFrames();
    EXPECT_NEAR(puppet->Amount, 7, 1e-4);

    // A plain start must not inherit the speed or the offset: one frame from 0 gives 0.1 s and
    // Amount 1.
    popup.GoToState("Enter");
    world.RunFrames();
    EXPECT_NEAR(puppet->Amount, 1, 1e-4);
}

TEST_F(AnimationStates, OpenAPopupWithEachEventOnceAtAnyTimeScale) {
    // With UnscaledTimeAnimation both scales must give the same run, even though 0 stops scaled
    // time altogether.
    for (const float scale : {0.f, 1.f}) {
        Clock::SetTimeScale(scale);
        AnimationFSMMono& popup = SpawnPopup(R"(, { "$type": "UnscaledTimeAnimation" })");
        popup.GoToState("Enter");
        world.RunFrames();
        EXPECT_EQ(puppet->Said, "a");

        // The limit leaves 0.3 s beyond the one-second clip.
        EXPECT_TRUE(world.RunUntil([&] { return !popup.IsPlaying(); }, 1.3));
        EXPECT_EQ(puppet->Amount, 10);
        EXPECT_EQ(puppet->Said, "abc");
    }
}

TEST_F(AnimationStates, LeaveAClipListedAsScaledStandingInAPause) {
    Clock::SetTimeScale(0);
    // The clip is listed with false, so it keeps to scaled time and does not move at scale 0
    // despite the component.
    SpawnPopup(R"(, { "$type": "UnscaledTimeAnimation", "AreAllAnimationsUnscaled": false,
                      "AnimationUnscaledTimeDictionary": { "@Test/Enter": false } })")
        .GoToState("Enter");
    world.RunFrames(5);
    EXPECT_EQ(puppet->Amount, 0);
}

TEST_F(AnimationStates, SendNothingMoreInAPausedFrameAfterASound) {
    // The type has to be registered before the scene text below names it.
    Global<TypeRegistry>().Add<SoundStandIn>().Operation("PlaySfxWithData", &SoundStandIn::PlaySfxWithData);
    // The sound at 0.11 s and "lost" at 0.12 s fall in one frame. The sound ends the sending for
    // that frame, so "lost" is dropped, while "heard" at 0.25 s belongs to a later frame and goes
    // out.
    AddClip("Noisy", R"("Events": [{ "Time": 0.11, "Operation": "PlaySfxWithData" },
        { "Time": 0.12, "Operation": "Say", "Text": "lost" }, { "Time": 0.25, "Operation": "Say", "Text": "heard" }])");
    Clock::SetTimeScale(0);
    SceneObject& popup = Spawn(R"({ "$type": "ClipPlayer", "DefaultClip": "@Test/Noisy", "PlayOnShow": true },
                                  { "$type": "UnscaledTimeAnimation" }, { "$type": "SoundStandIn" })");
    world.RunFrames(5);

    EXPECT_EQ(popup.GetComponent<SoundStandIn>()->Plays, 1);
    EXPECT_EQ(puppet->Said, "heard");
}

TEST_F(AnimationStates, AttractByScaledTime) {
    // Equal limits make the random wait a fixed 3 s, so in 7.5 s the clip starts at about 3 s and
    // 6 s and runs through its events twice.
    Spawn(R"({ "$type": "ClipPlayer", "DefaultClip": "@Test/Enter" },
             { "$type": "AttractAnimationMono", "Animation": "@.", "MinimumTime": 3, "MaximumTime": 3 })");
    world.Run(7.5);
    EXPECT_EQ(puppet->Said, "abcabc");

    Clock::SetTimeScale(0);
    world.Run(7.5);
    EXPECT_EQ(puppet->Said, "abcabc");
}

TEST_F(AnimationStates, FlashOnePictureOfThoseThatShareAMaterial) {
    Assets::AddFile("Test/Shared.json", R"({ "$type": "Material" })");
    AddClip("Flash", R"("Tracks": [{ "Property": "FlashAnimatorProxy.FlashAmount", "Keys": [[0, 0], [0.4, 1]] }])");
    SceneObject& icon = Spawn(R"({ "$type": "Picture", "Material": "@Test/Shared" }, { "$type": "FlashAnimatorProxy" },
                                 { "$type": "ClipPlayer", "DefaultClip": "@Test/Flash", "PlayOnShow": true })");
    world.RunFrames(2);

    // Two frames are 0.2 s of a rise that lasts 0.4 s, hence one half.
    EXPECT_NEAR(icon.GetComponent<Picture>()->GetMaterial()->GetFloat("_FlashAmount"), 0.5f, 1e-4);
    // The shared asset must stay untouched, or each picture using it would flash along.
    EXPECT_EQ(Assets::Load<Material>("Test/Shared")->FlashAmount, 0);
}

TEST_F(AnimationStates, RelayAnEventToAuthoredCallsAndListeners) {
    AddClip("Signal", R"("Events": [{ "Time": 0.1, "Operation": "TriggerEvent" }])");
    SceneObject& relay = Spawn(R"({ "$type": "ClipPlayer", "DefaultClip": "@Test/Signal", "PlayOnShow": true },
        { "$type": "OrvaneEventAnimationTimelineListener", "Event": [{ "Target": "@.", "Operation": "Say", "Text": "a" }] })");
    relay.GetComponent<Game::Scene::Animations::OrvaneEventAnimationTimelineListener>()->AddListener(
        puppet, [&] { puppet->Say("b"); });
    world.RunFrames(3);
    // The authored call comes before the listener added in code.
    EXPECT_EQ(puppet->Said, "ab");
}

TEST_F(AnimationStates, HoldAnEventWithoutReceiverUntilALaterOneIsSentByHand) {
    AddClip("ByHand",
            R"("Events": [{ "Time": 1, "Operation": "Say", "Text": "a" }, { "Time": 2, "Operation": "Nobody" },
                                    { "Time": 3, "Operation": "Say", "Text": "b" }])");
    const AnimationClip& clip = *Assets::Load<AnimationClip>("Test/ByHand");
    SceneObject& object = SpawnPopup().GetObject();

    // Returns the index of the next event to send. At 2.5 s "a" has gone out, but the event at 2 s
    // finds no receiver, so the index stays at 1.
    EXPECT_EQ(AnimationEventUtils::TriggerAnimationEvents(clip, object, 2.5f, 0), 1);
    // An event exactly at the given time is due. Once "b" finds its receiver the index moves past
    // the one held back as well, to 3.
    EXPECT_EQ(AnimationEventUtils::TriggerAnimationEvents(clip, object, 3, 1), 3);
    EXPECT_EQ(puppet->Said, "ab");
}

TEST_F(AnimationStates, HandlerTellsProgressAndThenCompletion) {
    AnimationHandler handler(*SpawnPopup().GetComponent<ClipPlayer>());
    std::vector<float> progress;
    int completions = 0;
    // A ratio of 2 stretches the one-second clip to two seconds, which is twenty frames.
    const Task<> task = handler.SetAnimationState("Enter")
                            .SetDurationRatio(2)
                            .SetUpdateCallback([&](float time) { progress.push_back(time); })
                            .SetCompleteCallback([&] { ++completions; })
                            .PlayAsync();
    world.RunFrames(11);
    // Progress runs from 0 to 1 and is one frame behind: after eleven frames it tells the state of
    // ten, 1 s out of 2 s.
    EXPECT_NEAR(progress.back(), 0.5f, 1e-4);
    EXPECT_EQ(completions, 0);

    world.RunFrames(11);
    EXPECT_EQ(progress.back(), 1);
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(task.Status(), TaskStatus::Succeeded);
}

TEST_F(AnimationStates, HandlerEndsSilentlyWhenAbortedOrGone) {
    for (const bool isGone : {false, true}) {
        auto handler = std::make_unique<AnimationHandler>(*SpawnPopup().GetComponent<ClipPlayer>());
        const Task<> task = handler->SetAnimationState("Enter").SetCompleteCallback([] { ADD_FAILURE(); }).PlayAsync();
        isGone ? handler.reset() : handler->Abort();
        world.RunFrames();
        // Whoever awaits the task is released in both cases, without an error; only the completion
        // callback is left out.
        EXPECT_EQ(task.Status(), TaskStatus::Succeeded);
    }
}

}  // namespace
}  // namespace Veskar::Framework::Animation
