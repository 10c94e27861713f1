/*
 * Feeds touch, mouse, key and axis events to the joystick and compares the direction it writes to
 * the input variable with the places of its base and knob. Screen y grows upwards, so a finger
 * going from 500 to 600 steers Up. Several tests disable the handler or cover the game in between,
 * since what is still held afterwards depends on how the interruption ended.
 */
#include "engine/base/Global.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/KeyBlock.h"
#include "engine/render/Screen.h"
#include "tests/player/joystick/JoystickWorld.h"

namespace Veskar::Core::Template::Joystick {
namespace {

using enum TouchPhase;
using Steering = JoystickWorld;

TEST_F(Steering, FollowsAFingerFromWhereItCameDownUntilItLifts) {
    // Both ways of ending a touch run in one world, so the second round also shows that the first
    // left nothing behind.
    for (const TouchPhase end : {Ended, Cancelled}) {
        const Vector2 rest = Base();
        Finger(Began, {200, 500});
        EXPECT_EQ(Base(), (Vector2{200, 500}));
        EXPECT_EQ(input.Value(), Vector3::Zero());

        // One pixel already gives full deflection, because the value is a direction of length 1
        // and not a distance.
        Finger(Moved, {201, 500});
        EXPECT_EQ(input.Value(), Vector3::Right());

        // The finger is (180, -240) from the base, a length of 300, which gives (0.6, -0.8). The
        // knob stops 60 from the base, at (200 + 36, 500 - 48).
        Finger(Moved, {380, 260});
        world.RunFrames(3);
        EXPECT_EQ(input.Value(), (Vector3{0.6f, -0.8f, 0}));
        EXPECT_LT(Distance(Knob(), Vector2{236, 452}), 0.01f);

        Finger(end, {380, 260});
        EXPECT_EQ(input.Value(), Vector3::Zero());
        EXPECT_EQ(Base(), rest);
        EXPECT_EQ(Knob(), rest);
    }
}

TEST_F(Steering, IgnoresASecondFinger) {
    Finger(Began, {200, 500});
    Finger(Moved, {200, 600});
    Finger(Began, {500, 500}, 1);
    Finger(Moved, {600, 500}, 1);
    Finger(Ended, {600, 500}, 1);

    EXPECT_EQ(input.Value(), Vector3::Up());
    EXPECT_EQ(Base(), (Vector2{200, 500}));
}

TEST_F(Steering, IsTakenOverByTheFingerThatRemains) {
    // Even with multi-touch switched off, the second finger's events must be remembered, or there
    // would be nothing to take over with.
    Input::SetMultiTouchEnabled(false);
    // In the second round the first finger comes down while the handler is disabled and is picked
    // up by Resume. Handing over to the other finger must work the same from there.
    for (const bool wasCovered : {false, true}) {
        if (wasCovered) handler.SetEnabled(false);
        Finger(Began, {200, 500});
        if (wasCovered) handler.SetEnabled(true);
        if (wasCovered) handler.Resume();
        Finger(Moved, {300, 500});
        Finger(Began, {500, 400}, 1);
        Finger(Moved, {500, 450}, 1);
        EXPECT_EQ(input.Value(), Vector3::Right());

        // The remaining finger is judged by its own history: its press at (500, 400) becomes the
        // base, and its move to (500, 450), made while the first finger steered, counts as Up at
        // once.
        Finger(Ended, {300, 500});
        world.RunFrames(2);
        EXPECT_EQ(input.Value(), Vector3::Up());
        EXPECT_EQ(Base(), (Vector2{500, 400}));
        Finger(Moved, {450, 400}, 1);
        EXPECT_EQ(input.Value(), Vector3::Left());
        Finger(Ended, {450, 400}, 1);
        EXPECT_EQ(input.Value(), Vector3::Zero());
    }
}

TEST_F(Steering, TheKnobGoesAsFarInItsRingOnEveryScreen) {
    Finger(Began, {200, 500});
    // The finger lies 700 to the right, far beyond the ring, so the knob stands at its limit: 60
    // pixels at 720 x 1280 and 120 at twice that size. The move is fed again after each resize.
    for (const int scale : {1, 2}) {
        Screen::SetSize({720 * scale, 1280 * scale});
        Finger(Moved, {900, 500});
        EXPECT_EQ(Knob() - Base(), (Vector2{60.f * scale, 0}));
    }
}

TEST_F(Steering, AsksTheStickThenTheFingerThenAutomatedPlay) {
    int writes = 0;
    input.OnChanged().Subscribe([&] { ++writes; });
    // Its length of 3 is cut to a plain Down. The axis at 0.05 is too weak to count as steering,
    // so automated play wins here.
    handler.SetDebugInputDirection(Vector3{0, -3, 0});
    Feed(AxisEvent{Axis::Horizontal, 0.05f});
    EXPECT_EQ(input.Value(), Vector3::Down());

    Finger(Began, {200, 500});
    Finger(Moved, {200, 600});
    EXPECT_EQ(input.Value(), Vector3::Up());

    // The stick goes before the finger, which is still held at Up.
    Feed(AxisEvent{Axis::Horizontal, -0.5f});
    EXPECT_EQ(input.Value(), Vector3::Left());
    // Four events were fed and four notifications came, so an event that wrote the value twice,
    // perhaps zero first and then the direction, would be noticed.
    EXPECT_EQ(writes, 4);
}

TEST_F(Steering, PutsTheKnobBackWhenTheStickIsLetGo) {
    Feed(AxisEvent{Axis::Horizontal, 0.5f});
    // The knob shows how far the stick is pushed, 0.5 of its reach of 60, although the input value
    // for a half-pushed stick has full length.
    EXPECT_EQ(Knob() - Base(), (Vector2{30, 0}));
    Feed(AxisEvent{Axis::Horizontal, 0});
    EXPECT_EQ(Knob(), Base());
}

TEST_F(Steering, AfterAPauseFollowsTheFirstFingerWithoutMovingTheBase) {
    const Vector2 rest = Base();
    Finger(Began, {200, 500});
    Finger(Moved, {200, 600});
    handler.SetEnabled(false);
    EXPECT_EQ(input.Value(), Vector3::Zero());
    world.RunFrames();

    // Enabling alone does not take up a finger that is already down; that needs Resume, as in
    // TakesUpWhatIsHeldWhenAScreenGivesTheGameBack.
    handler.SetEnabled(true);
    Finger(Moved, {200, 700});
    EXPECT_EQ(input.Value(), Vector3::Zero()) << "this finger was down before";
    Finger(Ended, {200, 700});

    handler.SetEnabled(false);
    handler.SetEnabled(true);
    // The first press after enabling steers but leaves the base at its resting place. After a
    // lift, the next press moves the base under the finger again.
    Finger(Began, {300, 500});
    Finger(Moved, {250, 500});
    EXPECT_EQ(input.Value(), Vector3::Left());
    EXPECT_EQ(Base(), rest);

    Finger(Ended, {250, 500});
    Finger(Began, {300, 500});
    EXPECT_EQ(Base(), (Vector2{300, 500}));
}

TEST_F(Steering, TakesUpWhatIsHeldWhenAScreenGivesTheGameBack) {
    const Vector2 rest = Base();
    // Presses while the handler is disabled, then enables and resumes it. The press must be at
    // (200, 500), because the base is expected there, and the value stays zero until the pointer
    // moves.
    const auto pressWhileCovered = [&](InputEvent press) {
        handler.SetEnabled(false);
        Feed(std::move(press));
        handler.SetEnabled(true);
        handler.Resume();
        world.RunFrames(2);
        EXPECT_EQ(input.Value(), Vector3::Zero());
        EXPECT_EQ(Base(), (Vector2{200, 500}));
    };
    const auto expectRest = [&] {
        EXPECT_EQ(input.Value(), Vector3::Zero());
        EXPECT_EQ(Base(), rest);
    };
    for (const TouchPhase end : {Ended, Cancelled}) {
        pressWhileCovered(TouchEvent{0, Began, {200, 500}});
        Finger(Moved, {300, 500});
        EXPECT_EQ(input.Value(), Vector3::Right());
        Finger(end, {300, 500});
        expectRest();
    }
    pressWhileCovered(MouseEvent{MouseAction::Down, {200, 500}});
    Feed(MouseEvent{MouseAction::Move, {200, 400}});
    EXPECT_EQ(input.Value(), Vector3::Down());
    Feed(MouseEvent{MouseAction::Up, {200, 400}});
    expectRest();
}

TEST_F(Steering, FollowsTheMouseOnlyWhileItIsHeldAlsoAfterAPause) {
    for (const bool wasPaused : {false, true}) {
        if (wasPaused) handler.SetEnabled(false);
        handler.SetEnabled(true);
        // Two moves without a button give a difference that could be taken for a direction, yet
        // the value must stay zero until a press.
        Feed(MouseEvent{MouseAction::Move, {100, 100}});
        Feed(MouseEvent{MouseAction::Move, {200, 500}});
        EXPECT_EQ(input.Value(), Vector3::Zero());

        Feed(MouseEvent{MouseAction::Down, {200, 500}});
        Feed(MouseEvent{MouseAction::Move, {200, 400}});
        EXPECT_EQ(input.Value(), Vector3::Down());
        Feed(MouseEvent{MouseAction::Up, {200, 400}});
        EXPECT_EQ(input.Value(), Vector3::Zero());
    }
}

TEST_F(Steering, LetsGoWhenTheApplicationIsPaused) {
    Finger(Began, {200, 500});
    Finger(Moved, {200, 600});
    Lifecycle::SetPaused(true);
    // Checked without a frame in between: the value is cleared by the pause itself. The finger is
    // not lifted in this test, and still does not steer after the pause.
    EXPECT_EQ(input.Value(), Vector3::Zero());

    Lifecycle::SetPaused(false);
    world.RunFrames();
    EXPECT_EQ(input.Value(), Vector3::Zero());
}

TEST_F(Steering, RestsWhileTheGameIsCovered) {
    // Four ways to steer Right. Each one leaves its key, axis or pointer held.
    const std::vector<InputEvent> ways[] = {
        {AxisEvent{Axis::Horizontal, 1}},
        {KeyEvent{Key::Right, KeyAction::Down}},
        {TouchEvent{0, TouchPhase::Began, {300, 300}}, TouchEvent{0, TouchPhase::Moved, {400, 300}}},
        {MouseEvent{MouseAction::Down, {300, 300}}, MouseEvent{MouseAction::Move, {400, 300}}},
    };
    for (const auto& events : ways) {
        for (const InputEvent& event : events) Feed(event);
        ASSERT_EQ(input.Value(), Vector3(1, 0, 0));

        Global<KeyBlock>().By = &handler;
        world.RunFrames();
        EXPECT_EQ(input.Value(), Vector3::Zero());

        // No new event is fed, so the value comes back from what is still held. This differs from
        // disabling the handler, after which a held finger is ignored without Resume.
        Global<KeyBlock>().By = nullptr;
        world.RunFrames();
        EXPECT_EQ(input.Value(), Vector3(1, 0, 0));
        // Lets go of this round's input, which could otherwise satisfy the first check of the next
        // round.
        Input::ReleaseAll();
        world.RunFrames(2);
    }
}

}  // namespace
}  // namespace Veskar::Core::Template::Joystick
