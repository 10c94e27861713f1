#include "engine/base/Global.h"
#include "engine/input/DebugKeys.h"
#include "engine/input/Input.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

/// "0B 1S": each finger with the first letter of its phase.
std::string TouchesOfNextFrame() {
    Input::BeginFrame();
    std::string text;
    for (const Touch& touch : Input::Touches())
        text += (text.empty() ? "" : " ") + std::to_string(touch.Finger) + "BMSEC"[static_cast<int>(touch.Phase)];
    return text;
}

TEST(Input, ATouchShorterThanAFrameIsSeenBeginningAndEnding) {
    TestWorld world;
    Input::Feed(TouchEvent{3, TouchPhase::Began, {10, 20}});
    Input::Feed(TouchEvent{3, TouchPhase::Moved, {15, 20}});
    Input::Feed(TouchEvent{3, TouchPhase::Ended, {18, 24}});
    EXPECT_TRUE(Input::Touches().empty());

    ASSERT_EQ(TouchesOfNextFrame(), "3B");
    EXPECT_EQ(Input::Touches()[0].Position, Vector2(10, 20));
    ASSERT_EQ(TouchesOfNextFrame(), "3E");
    EXPECT_EQ(Input::Touches()[0].Movement, Vector2(8, 4));
    EXPECT_EQ(TouchesOfNextFrame(), "");
}

TEST(Input, ASecondFingerCountsOnlyWithMultiTouch) {
    for (const bool multiTouch : {true, false}) {
        TestWorld world;
        Input::SetMultiTouchEnabled(multiTouch);
        Input::Feed(TouchEvent{1, TouchPhase::Began});
        Input::Feed(TouchEvent{0, TouchPhase::Began});
        EXPECT_EQ(TouchesOfNextFrame(), multiTouch ? "1B 0B" : "1B");

        Input::Feed(TouchEvent{0, TouchPhase::Moved, {1, 1}});
        EXPECT_EQ(TouchesOfNextFrame(), multiTouch ? "1S 0M" : "1S");

        Input::Feed(TouchEvent{1, TouchPhase::Ended});
        Input::Feed(TouchEvent{2, TouchPhase::Began});
        EXPECT_EQ(TouchesOfNextFrame(), multiTouch ? "1E 0S 2B" : "1E");
        EXPECT_EQ(TouchesOfNextFrame(), multiTouch ? "0S 2S" : "2B");
    }
}

TEST(Input, WithoutMultiTouchADraggingFingerTakesOverFromOneThatLifts) {
    for (const bool dragsBefore : {true, false}) {
        TestWorld world;
        Input::SetMultiTouchEnabled(false);
        const TouchEvent drag{1, TouchPhase::Moved, {300, 150}};
        Input::Feed(TouchEvent{0, TouchPhase::Began});
        Input::Feed(TouchEvent{1, TouchPhase::Began, {300, 100}});
        Input::Feed(TouchEvent{2, TouchPhase::Began, {500, 100}});
        Input::Feed(TouchEvent{2, TouchPhase::Moved, {503, 99}});
        if (dragsBefore) Input::Feed(drag);
        EXPECT_EQ(TouchesOfNextFrame(), "0B");

        Input::Feed(TouchEvent{0, TouchPhase::Ended});
        EXPECT_EQ(TouchesOfNextFrame(), "0E");
        if (!dragsBefore) {
            EXPECT_EQ(TouchesOfNextFrame(), "") << "they only rest";
            Input::Feed(drag);
            EXPECT_EQ(TouchesOfNextFrame(), "");
        }
        ASSERT_EQ(TouchesOfNextFrame(), "1B");
        EXPECT_EQ(Input::Touches()[0].Position, Vector2(300, 100));
        ASSERT_EQ(TouchesOfNextFrame(), "1M");
        EXPECT_EQ(Input::Touches()[0].Movement, Vector2(0, 50));

        Input::Feed(TouchEvent{1, TouchPhase::Ended});
        EXPECT_EQ(TouchesOfNextFrame(), "1E");
        Input::Feed(TouchEvent{3, TouchPhase::Began});
        EXPECT_EQ(TouchesOfNextFrame(), "3B") << "a resting finger is in nobody's way";
    }
}

TEST(Input, AFingerThatBeginsTwiceIsCancelledFirst) {
    TestWorld world;
    Input::Feed(TouchEvent{0, TouchPhase::Began});
    Input::Feed(TouchEvent{0, TouchPhase::Began});
    for (const char* expected : {"0B", "0C", "0B", "0S"}) EXPECT_EQ(TouchesOfNextFrame(), expected);
}

TEST(Input, TheMouseIsAPressButNoTouch) {
    TestWorld world;
    Input::Feed(MouseEvent{MouseAction::Down, {5, 6}});
    Input::Feed(MouseEvent{MouseAction::Up, {7, 8}});

    EXPECT_EQ(TouchesOfNextFrame(), "");
    EXPECT_EQ(Input::PressCount(), 1);
    EXPECT_TRUE(Input::GetMouse().WentDown);
    EXPECT_EQ(Input::GetMouse().Position, Vector2(5, 6));

    Input::BeginFrame();
    EXPECT_EQ(Input::PressCount(), 0);
    EXPECT_TRUE(Input::GetMouse().WentUp);
    Input::BeginFrame();
    EXPECT_FALSE(Input::GetMouse().WentUp);
}

TEST(Input, AHeldKeyGoesDownOnceButIsStruckAtEveryRepeat) {
    TestWorld world;
    for (const KeyAction action : {KeyAction::Down, KeyAction::Repeat, KeyAction::Repeat, KeyAction::Up})
        Input::Feed(KeyEvent{Key::Backspace, action});
    Input::Feed(KeyEvent{static_cast<Key>(100000)});

    int downs = 0, strikes = 0;
    for (int frame = 0; frame < 6; ++frame) {
        Input::BeginFrame();
        downs += Input::KeyWentDown(Key::Backspace);
        strikes += Input::KeyWasStruck(Key::Backspace);
    }
    EXPECT_EQ(std::pair(downs, strikes), std::pair(1, 3));
}

TEST(Input, ArrowsSteerBeforeTheStickAndLettersUnlessTheyAreDebugKeys) {
    TestWorld world;
    Input::Feed(AxisEvent{Axis::Horizontal, 0.5f});
    Input::Feed(KeyEvent{Key::S});
    Input::BeginFrame();
    EXPECT_EQ(Input::AxisValue(Axis::Horizontal), 0.5f);
    EXPECT_EQ(Input::AxisValue(Axis::Vertical), -1);
    Global<DebugKeys>().AreOn = true;
    EXPECT_EQ(Input::AxisValue(Axis::Vertical), 0);

    Input::Feed(KeyEvent{Key::Left});
    Input::Feed(KeyEvent{Key::Up});
    Input::BeginFrame();
    EXPECT_EQ(Input::AxisValue(Axis::Horizontal), -1);
    EXPECT_EQ(Input::AxisValue(Axis::Vertical), 1);
}

}  // namespace
}  // namespace Orvane
