#include "engine/base/Global.h"
#include "engine/input/DebugKeys.h"
#include "engine/input/Input.h"
#include "tests/support/TestWorld.h"

namespace Orvane {
namespace {

/// "0B 1S": each finger with the first letter of its phase.
std::string TouchesOfNextFrame(float pixelsPerUnit = 1) {
    Input::BeginFrame(pixelsPerUnit);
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

/// What a finger does, and the touches of each frame that follows.
struct Act {
    int Finger;
    TouchPhase Phase;
    float X;
    std::vector<const char*> Frames;
};

void ExpectStory(const std::vector<Act>& story, float pixelsPerUnit = 1) {
    for (std::size_t act = 0; act < story.size(); ++act) {
        Input::Feed(TouchEvent{story[act].Finger, story[act].Phase, {story[act].X, 0}});
        for (const char* touches : story[act].Frames) EXPECT_EQ(TouchesOfNextFrame(pixelsPerUnit), touches) << act;
    }
}

TEST(Input, ASecondFingerCountsOnlyWithMultiTouchWhileTheFirstDrags) {
    using enum TouchPhase;
    for (const bool multiTouch : {true, false}) {
        TestWorld world;
        Input::SetMultiTouchEnabled(multiTouch);
        ExpectStory({{1, Began, 0, {"1B"}}, {1, Moved, 50, {"1M"}}, {1, Moved, 1, {"1M"}}});
        EXPECT_EQ(Input::IgnoresNewTouches(), !multiTouch);
        ExpectStory({{0, Began, 0, {multiTouch ? "1S 0B" : "1S"}},
                     {0, Moved, 1, {multiTouch ? "1S 0M" : "1S"}},
                     {1, Ended, 1, {}},
                     {2, Began, 0, {multiTouch ? "1E 0S 2B" : "1E", multiTouch ? "0S 2S" : "2B"}}});
    }
}

TEST(Input, WithoutMultiTouchWhoRestsGivesWayToAPressOrADrag) {
    using enum TouchPhase;
    for (const float pixelsPerUnit : {1.f, 3.f}) {
        TestWorld world;
        Input::SetMultiTouchEnabled(false);
        const float tremble = 15 * pixelsPerUnit;
        ExpectStory({{0, Began, 0, {"0B"}},
                     {0, Moved, tremble, {"0M"}},
                     {1, Began, 300, {"0C", "1B"}},
                     {2, Began, 600, {"1C", "2B", "2S"}},
                     {0, Moved, -2 * tremble, {"2S", "2C", "0B", "0M"}},
                     {3, Began, 300, {"0S"}},
                     {3, Moved, 300 + 2 * tremble, {"0S"}},
                     {3, Moved, 300 + tremble, {"0S"}},
                     {0, Ended, 0, {"0E", ""}},
                     {3, Ended, 300, {""}}},
                    pixelsPerUnit);
    }
}

TEST(Input, WithoutMultiTouchWhoWasDownWhenAScreenOpenedGivesWayUntilThatHasGone) {
    using enum TouchPhase;
    TestWorld world;
    Input::SetMultiTouchEnabled(false);
    ExpectStory({{0, Began, 0, {"0B"}}, {0, Moved, 100, {"0M"}}});
    Input::LoosenTouches();
    ExpectStory({{0, Moved, 200, {"0M"}},
                 {1, Began, 600, {"0C", "1B"}},
                 {0, Moved, 300, {"1S", "1S"}},
                 {1, Ended, 600, {"1E", ""}},
                 {0, Moved, 400, {"", ""}}});
    Input::RenewTouches();
    ExpectStory({{0, Moved, 450, {"", "0B"}}});
    EXPECT_EQ(Input::Touches()[0].Position, Vector2(400, 0));
    ExpectStory({{1, Began, 600, {"0M", "0S"}}});
    Input::RenewTouches();
    ExpectStory({{2, Began, 300, {"0S"}}});
}

TEST(Input, WithoutMultiTouchADraggingFingerTakesOverFromOneThatLifts) {
    for (const bool dragsBefore : {true, false}) {
        TestWorld world;
        Input::SetMultiTouchEnabled(false);
        const TouchEvent drag{1, TouchPhase::Moved, {300, 150}};
        ExpectStory({{0, TouchPhase::Began, 0, {"0B"}}, {0, TouchPhase::Moved, 50, {"0M"}}});
        Input::Feed(TouchEvent{1, TouchPhase::Began, {300, 100}});
        Input::Feed(TouchEvent{2, TouchPhase::Began, {500, 100}});
        Input::Feed(TouchEvent{2, TouchPhase::Moved, {503, 99}});
        if (dragsBefore) Input::Feed(drag);
        EXPECT_EQ(TouchesOfNextFrame(), "0S");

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
