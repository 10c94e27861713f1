/*
 * Checks three widgets by building small canvases from JSON and reading back what the player would
 * see: a fill bar's area on the screen, a dropdown's chosen values and ticks, and a toggle's
 * background. Each test has a world of its own, in which the types named by "$type" must be
 * registered before the scene is placed.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/controls/Toggle.h"
#include "player/ui/MultiSelectDropdown.h"
#include "player/ui/RectTransformFill.h"
#include "player/ui/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Utils {
namespace {

using testing::ElementsAre;

TEST(RectTransformFill, KeepsItsLeftEnd) {
    TestWorld world({.Registrations = {Framework::UI::RegisterTypes}});
    SceneObject& canvas = world.Place(R"({"Name": "Canvas", "Components": [{"$type": "Canvas"}], "Children": [
        {"Name": "Middle", "Components": [{"$type": "Rectangle", "Width": 200}, {"$type": "RectTransformFill"}]},
        {"Name": "Right", "Components": [{"$type": "Rectangle", "Width": 200, "Anchor": "Right"},
                                         {"$type": "RectTransformFill"}]}]})");
    for (SceneObject* bar : canvas.Children()) {
        // Measured before the first fill, so that each amount is compared with the full bar and
        // not with the one before it.
        const Rect full = Rectangle::Of(*bar).ScreenArea();
        // Amounts outside 0 to 1 are clamped: -1 leaves no width and 7 the full width.
        for (const float amount : {0.25f, -1.f, 7.f}) {
            bar->GetComponent<RectTransformFill>()->SetFillAmount(amount);
            EXPECT_NEAR(Rectangle::Of(*bar).ScreenArea().x, full.x, 0.01f);
            EXPECT_NEAR(Rectangle::Of(*bar).ScreenArea().width, full.width * Clamp01(amount), 0.01f);
        }
    }
}

struct NumberList : MultiSelectDropdown<int> {
    // Keeps a copy of the selection as it stood at the last refresh, which the test compares.
    void Refresh() override { Shown = SelectedValues(); }

    std::vector<int> Shown;

    ORVANE_MEMBERS(NumberList, (MultiSelectDropdown<int>))
};

TEST(MultiSelectDropdown, UntickingTakesOutOneOfEqualValues) {
    TestWorld world(
        {.Registrations = {Framework::UI::RegisterTypes, [](TypeRegistry& types) { types.Add<NumberList>(); }}});
    Assets::AddFile("Test/Entry.json", R"({"Name": "Entry", "Components": [{"$type": "Label"}, {"$type": "Picture"},
        {"$type": "Button"}, {"$type": "MultiSelectEntry", "Text": "@.", "Image": "@.", "Button": "@."}]})");
    // The list is its own scroll content, so its entries become children of the canvas, in the
    // order of the options.
    SceneObject& canvas = world.Place(R"({"Name": "Canvas", "Components": [{"$type": "Canvas"},
        {"$type": "NumberList", "EntryTemplate": "@Test/Entry", "ScrollContent": "@."}]})");
    NumberList& list = *canvas.GetComponent<NumberList>();
    list.Initialise({{"One", 1}, {"Two", 2}, {"One again", 1}});

    // The selection grows to 1, 2, 1; the second click on entry 0 takes out the first 1 and leaves
    // 2, 1. The ticks must follow the entry clicked, not its value, so entry 2 stays ticked.
    for (const int entry : {0, 1, 2, 0}) canvas.Child(entry).GetComponent<Button>()->Click();
    EXPECT_THAT(list.Shown, ElementsAre(2, 1));
    EXPECT_FALSE(canvas.Child(0).GetComponent<Picture>()->IsEnabled());
    EXPECT_TRUE(canvas.Child(2).GetComponent<Picture>()->IsEnabled());
}

TEST(SpriteSwapToggle, ShowsItsBackgroundOnlyWhileItIsOff) {
    TestWorld world({.Registrations = {Framework::UI::RegisterTypes}});
    SceneObject& canvas = world.Place(R"({"Name": "Canvas", "Components": [{"$type": "Canvas"}], "Children": [
        {"Name": "Back", "Components": [{"$type": "Picture"}]},
        {"Name": "Switch", "Components": [{"$type": "SpriteSwapToggle", "IsOn": true,
                                           "TargetGraphic": "@/Canvas/Back"}]}]})");
    const Picture& background = *canvas.Child(0).GetComponent<Picture>();
    // The toggle is on from the start, so the background must be hidden without any change of
    // state.
    EXPECT_FALSE(background.IsEnabled());

    canvas.Child(1).GetComponent<Toggle>()->SetOn(false);
    EXPECT_TRUE(background.IsEnabled());
}

}  // namespace
}  // namespace Veskar::Mirel::Utils
