#include "engine/base/Clock.h"
#include "engine/ui/FlyingIcons.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TextBlock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Dropdown.h"
#include "engine/ui/controls/ScrollBar.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/controls/Toggle.h"
#include "tests/support/UiWorld.h"

namespace Orvane {
namespace {

using testing::ElementsAre;

constexpr Vector2 k_middle{360, 640};

TEST(Toggle, TellsOnlyOfChangesAndWorksBeforeItWakes) {
    UiWorld world;
    world.Show(R"({"Template": "Prefabs/UI/Toggle", "Active": false})");
    Toggle& toggle = world.Get<Toggle>("Toggle");
    std::vector<bool> told;
    toggle.OnValueChanged().Subscribe([&](bool isOn) { told.push_back(isOn); });

    toggle.SetOn(false);
    toggle.SetOn(true);
    EXPECT_FALSE(world.Object("Toggle/Off").IsActiveSelf());
    toggle.SetOnSilently(false);
    toggle.GetObject().SetActive(true);
    world.Tap(k_middle);
    world.Tap(k_middle);
    EXPECT_THAT(told, ElementsAre(true, true, false));
    EXPECT_FALSE(world.Object("Toggle/On").IsActiveSelf());
}

TEST(Slider, FollowsTheFingerInWholeSteps) {
    UiWorld world;
    world.Show(R"({"Template": "Prefabs/UI/Slider",
                   "Components": [{"$type": "Slider", "Min": 1, "Max": 5, "WholeNumbers": true}]})");
    Slider& slider = world.Get<Slider>("Slider");
    std::vector<float> told;
    slider.OnValueChanged().Subscribe([&](float value) { told.push_back(value); });

    world.Drag(k_middle + Vector2{10, 0}, {700, 600});
    slider.SetValue(99);
    slider.SetValueSilently(2.2f);
    EXPECT_THAT(told, ElementsAre(3, 5));
    EXPECT_EQ(world.Get<Picture>("Slider/Track/Fill").Fill(), 0.25f);
    EXPECT_NEAR(world.AreaOf("Slider/Rail/Handle").Centre().x, 360 - 89, 0.01);

    slider.SetRange(4, 8);
    EXPECT_EQ(told.back(), 4);
}

/// Twenty buttons in a window 400 high: 2320 units of content.
struct Scrolling : testing::Test {
    UiWorld world;
    SceneObject& canvas =
        world.Show(R"({"Template": "Prefabs/UI/ScrollList", "Components": [{"$type": "Rectangle", "Height": 400}]})");
    ScrollView& view = world.Get<ScrollView>("ScrollList");
    SceneObject& content = world.Object("ScrollList/Content");
    std::vector<int> clicked;

    Scrolling() {
        for (int i = 0; i < 20; ++i) {
            SceneObject& entry = Assets::Load<Template>("Prefabs/UI/Button")->Instantiate(&content);
            entry.GetComponent<Button>()->OnClick().Subscribe([this, i] { clicked.push_back(i); });
        }
    }
    float Scrolled() { return Rectangle::Of(content).ScreenArea().Max().y - 840; }
};

TEST_F(Scrolling, ADragMovesTheContentInsteadOfClicking) {
    world.Drag({350, 550}, {350, 782});
    EXPECT_NEAR(Scrolled(), 232, 0.01);
    world.Tap({350, 782});
    world.Tap({350, 900});  // a button is there, but cut off
    EXPECT_THAT(clicked, ElementsAre(2));
}

TEST_F(Scrolling, AFlingRunsOnAndComesToRestAlsoWhilePaused) {
    Clock::SetTimeScale(0);
    world.Finger(TouchPhase::Began, {350, 500});
    for (int i = 1; i <= 8; ++i) world.Finger(TouchPhase::Moved, {350, 500.f + 20 * i});
    world.Finger(TouchPhase::Ended, {350, 660});
    world.Run(3);
    const float rest = Scrolled();
    EXPECT_GT(rest, 350);
    world.Run(1);
    EXPECT_EQ(Scrolled(), rest);
}

TEST_F(Scrolling, ALockStopsThePlayerButNotCode) {
    view.SetLocked(true);
    world.Drag({100, 500}, {100, 800});
    world.Feed(WheelEvent{{0, -1}});
    EXPECT_EQ(view.Position().y, 1);

    view.SetPosition({0, -3});
    EXPECT_NEAR(Scrolled(), 1920, 0.01);
    view.ScrollTo(Rectangle::Of(content.Child(10)));
    EXPECT_NEAR(Rectangle::Of(content.Child(10)).ScreenArea().Centre().y, 640, 0.01);

    content.DestroyChildren();
    EXPECT_NEAR(Scrolled(), 0, 0.01);
}

TEST_F(Scrolling, WheelAndBarMoveItToo) {
    world.Feed(MouseEvent{MouseAction::Move, k_middle});
    world.Feed(WheelEvent{{0, -2}});
    EXPECT_NEAR(Scrolled(), 160, 0.01);
    EXPECT_NEAR(world.Get<ScrollBar>("ScrollList/Bar").Value(), 1 - 160 / 1920.f, 1e-4);

    world.Drag({710, 780}, {710, 100});
    EXPECT_EQ(view.Position().y, 0);
}

TEST(ScrollView, LeavesMovesToTheOneAroundItWhileItShowsAll) {
    UiWorld world;
    world.Show(R"({"Name": "Outer", "Template": "Prefabs/UI/ScrollList", "Content": {"Children": [
        {"Name": "Inner", "Template": "Prefabs/UI/ScrollList", "Height": 1000, "Content": {"Children": [
            {"Name": "Tile", "Template": "Prefabs/UI/Box", "Height": 100}]}},
        {"Name": "Rest", "Template": "Prefabs/UI/Box", "Height": 1000}]}})");
    ScrollView &outer = world.Get<ScrollView>("Outer"), &inner = world.Get<ScrollView>("Outer/Content/Inner");
    world.Feed(MouseEvent{MouseAction::Move, k_middle});
    const auto move = [&] {
        for (ScrollView* view : {&outer, &inner}) view->SetPosition({0, 1});
        world.Drag(k_middle, k_middle + Vector2{0, 100});
        world.Feed(WheelEvent{{0, -1}});
    };

    move();
    EXPECT_LT(outer.Position().y, 1);

    world.Get<Rectangle>("Outer/Content/Inner/Content/Tile").SetHeight(2000);
    move();
    EXPECT_EQ(outer.Position().y, 1);
    EXPECT_LT(inner.Position().y, 1);
}

TEST(Dropdown, ChoosesFromItsListAndClosesOnAPressBeside) {
    UiWorld world;
    world.Show(R"({"Template": "Prefabs/UI/Dropdown"})");
    Dropdown& dropdown = world.Get<Dropdown>("Dropdown");
    std::vector<int> told;
    dropdown.OnValueChanged().Subscribe([&](int index) { told.push_back(index); });
    dropdown.SetOptions({"Crab", "Ray", "Urchin"});
    EXPECT_EQ(dropdown.Caption()->Text(), "Crab");

    world.Tap(k_middle);
    world.Tap(world.AreaOf("Dropdown list/Window/Entries/Urchin").Centre());
    EXPECT_EQ(dropdown.Caption()->Text(), "Urchin");
    EXPECT_FALSE(dropdown.IsOpen());

    world.Tap(k_middle);
    ASSERT_TRUE(dropdown.IsOpen());
    world.Tap({20, 20});
    EXPECT_FALSE(dropdown.IsOpen());
    dropdown.SetValue(7);
    EXPECT_THAT(told, ElementsAre(2));
}

TEST(TextInput, EditsWholeCharactersAtTheCaret) {
    UiWorld world;
    world.Show(R"({"Template": "Prefabs/UI/TextInput"})");
    TextInput& input = world.Get<TextInput>("TextInput");
    std::vector<std::string> ended;
    input.OnEditEnded().Subscribe([&](const std::string& text) { ended.push_back(text); });

    world.Feed(TextEvent{"unheard"});
    world.Tap(k_middle);
    EXPECT_TRUE(Input::IsTyping());
    world.Feed(TextEvent{"Möwe"});
    for (const Key key : {Key::Left, Key::Left, Key::Backspace}) world.Strike(key);
    world.Feed(TextEvent{"<br>"});
    world.Tap({20, 20});

    EXPECT_THAT(ended, ElementsAre("M<br>we"));
    EXPECT_EQ(world.Get<Label>("TextInput/Text").Block().VisibleText(), "M<br>we");
    EXPECT_FALSE(Input::IsTyping());
}

TEST(TextInput, TakesOnlyWhatFitsItsKind) {
    UiWorld world;
    world.Show(R"({"Template": "Prefabs/UI/TextInput",
                   "Components": [{"$type": "TextInput", "Kind": "Number", "Limit": 5}]})");
    world.Tap(k_middle);
    world.Feed(TextEvent{"-1x-.2.345"});
    EXPECT_EQ(world.Get<TextInput>("TextInput").Text(), "-1.23");
}

TEST(FlyingIcons, EachArrivesOnceWithoutBeingDrawn) {
    UiWorld world;
    world.Show(R"({"Name": "Coins", "Components": [{"$type": "FlyingIcons", "Rate": 10, "FlightSeconds": 0.5}]})");
    FlyingIcons& coins = world.Get<FlyingIcons>("Coins");
    std::string told;
    coins.OnArrived().Subscribe([&] { told += "."; });
    coins.OnFinished().Subscribe([&] { told += "!"; });

    coins.Launch(5);
    world.Run(0.65);
    EXPECT_EQ(told, "..");
    world.Run(2);
    EXPECT_EQ(told, ".....!");
}

}  // namespace
}  // namespace Orvane
