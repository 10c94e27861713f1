#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/physics/Collider.h"
#include "engine/reflect/TypeRegistry.h"
#include "engine/ui/controls/Toggle.h"
#include "game/utils/ContainerEntity.h"
#include "game/utils/CoroutineExtensions.h"
#include "game/utils/GearQuality.h"
#include "game/utils/MultiSelectDropdown.h"
#include "game/utils/OverlapNotifier.h"
#include "game/utils/RectTransformFill.h"
#include "game/utils/ResourceFile.h"
#include "game/utils/ResourcesGameObjectBuilder.h"
#include "game/utils/TextFormats.h"
#include "game/utils/Types.h"
#include "game/utils/VectorUtils.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Utils {
namespace {

using testing::ElementsAre;

TEST(TextFormats, ShortNumbersNeverRoundUp) {
    const std::pair<std::int64_t, std::string> cases[] = {
        {-5000, "-5000"},    {999, "999"},          {1000, "1K"},
        {1999, "1.99K"},     {12'345, "12.34K"},    {999'999, "999.99K"},
        {1'500'000, "1.5M"}, {2147483647, "2.14B"}, {1'059'000'000'000, "1.05T"}};
    for (const auto& [value, text] : cases) EXPECT_EQ(NumberExtensions::ToShortNumber(value), text);
}

TEST(TextFormats, Times) {
    const std::tuple<float, std::string, std::string> cases[] = {
        {0, "00:00", ""},       {0.05f, "00:00", "0,0"},     {0.7f, "00:00", "0,7"},       {59.4f, "00:59", "59"},
        {75, "01:15", "01:15"}, {3725, "01:02:05", "01:02"}, {90'000, "01:00:00", "01:00"}};
    for (const auto& [seconds, longText, shortText] : cases) {
        EXPECT_EQ(TimeExtensions::ToLongTimeString(seconds), longText);
        EXPECT_EQ(TimeExtensions::ToShortTimeString(seconds), shortText);
    }
}

TEST(TextFormats, Colours) {
    EXPECT_EQ(ColorUtils::ToRGBHexString({1.2f, 0.5f, -0.1f}), "#FF7F00");
    EXPECT_EQ(Game::GearQualityExtension::ToRarityTextWithColour(Game::GearQualityType::Blue), "<color=#00E7FC>RARE");
    EXPECT_EQ(Game::GearQualityExtension::ToRarityTextWithColour(Game::GearQualityType{4}), "");
}

TEST(VectorUtils, PlacesDropsAroundTheCentre) {
    TestWorld world;
    EXPECT_EQ(VectorUtils::GetLocalVectorsByDistance(4, 3, {}), Vector3(3, 0, -3));
    for (int index = 8; index < 40; ++index) {
        EXPECT_THAT(VectorUtils::GetLocalVectorsByDistance(index, 1, {}).SquaredLength(), testing::AnyOf(1, 2));

        const Vector3 way = VectorUtils::GetRandomPointOnConeFromCenter({5, 1, 5}, 10, 80, 2, 3) - Vector3{5, 1, 5};
        EXPECT_TRUE(way.x > 0 && way.y == 0 && way.z < 0);
        EXPECT_NEAR(way.Length(), 2.5f, 0.501f);
    }
}

TEST(ResourcesGameObjectBuilder, PosesWhatItMakesAndReportsAWrongPath) {
    TestWorld world;
    Assets::AddFile("Test/Gun.json", R"({"Name": "Gun", "Position": [9, 9, 9], "Scale": 2, "Components": []})");
    SceneObject& hand = SceneObject::Create("Hand");
    hand.GetTransform().SetPosition({1, 0, 0});

    SceneObject& weapon = ResourcesGameObjectBuilder::New("Test/Gun", &hand, "Weapon", {}, {0, 2, 0});
    ASSERT_TRUE(weapon.FindChild("Model"));
    EXPECT_EQ(weapon.Child(0).GetTransform().Position(), Vector3(1, 2, 0));
    EXPECT_EQ(weapon.Child(0).GetTransform().Scale(), Vector3(2, 2, 2));
    EXPECT_TRUE(ResourceFile<Template>{"Test/Gun"}.Load());

    EXPECT_FALSE(ResourcesGameObjectBuilder::Instantiate(""));
    EXPECT_TRUE(world.Entries().empty());
    world.ExpectError("Test/Nothing");
    EXPECT_FALSE(ResourcesGameObjectBuilder::Instantiate("Test/Nothing"));
}

TEST(OverlapNotifier, LeavesNothingOfAnEarlierSearch) {
    TestWorld world;
    SceneObject& centre = SceneObject::Create("Centre");
    for (const float x : {1.f, 3.f, 20.f}) world.Add<SphereCollider>("Ball").GetTransform().SetPosition({x, 0, 0});
    world.RunSteps();
    const Game::OverlapNotifier notifier(centre.GetTransform(), LayerMask::All());

    std::vector<Collider*> found;
    EXPECT_TRUE(notifier.TryOverlap(5, found));
    EXPECT_EQ(found.size(), 2u);
    EXPECT_TRUE(notifier.TryFixedLengthOverlap(1, 3, found));
    EXPECT_THAT(found, ElementsAre(testing::NotNull(), nullptr, nullptr));

    centre.Destroy();
    world.RunFrames();
    EXPECT_FALSE(notifier.TryOverlap(5, found));
}

TEST(ContainerEntity, TellsOfEachShowingAndHiding) {
    TestWorld world;
    std::string told;
    auto& entity = world.Add<Game::ContainerEntity>("Crab");
    entity.Initialise([&] { told += '+'; }, [&] { told += '-'; });
    entity.GetObject().SetActive(false);
    entity.GetObject().SetActive(true);
    entity.GetObject().Destroy();
    world.RunFrames();
    EXPECT_EQ(told, "-+-");
}

Routine Sleep(float seconds) {
    co_yield Wait::Seconds(seconds);
}

TEST(CoroutineExtensions, WaitsForTheLongest) {
    TestWorld world;
    Component& owner = world.Add<Game::ContainerEntity>("Owner");
    std::vector<Routine> routines;
    for (const float seconds : {0.5f, 1.f, 0.5f}) routines.push_back(Sleep(seconds));
    const RoutineHandle all = owner.StartRoutine(CoroutineExtensions::WaitAll(owner, std::move(routines)));
    world.Run(0.9);
    EXPECT_TRUE(all.IsRunning());
    world.Run(0.2);
    EXPECT_FALSE(all.IsRunning());
}

TEST(RectTransformFill, KeepsItsLeftEnd) {
    TestWorld world({.Registrations = {Game::RegisterUtilsTypes}});
    SceneObject& canvas = world.Place(R"({"Name": "Canvas", "Components": [{"$type": "Canvas"}], "Children": [
        {"Name": "Middle", "Components": [{"$type": "Rectangle", "Width": 200}, {"$type": "RectTransformFill"}]},
        {"Name": "Right", "Components": [{"$type": "Rectangle", "Width": 200, "Anchor": "Right"},
                                         {"$type": "RectTransformFill"}]}]})");
    for (SceneObject* bar : canvas.Children()) {
        const Rect full = Rectangle::Of(*bar).ScreenArea();
        for (const float amount : {0.25f, -1.f, 7.f}) {
            bar->GetComponent<RectTransformFill>()->SetFillAmount(amount);
            EXPECT_NEAR(Rectangle::Of(*bar).ScreenArea().x, full.x, 0.01f);
            EXPECT_NEAR(Rectangle::Of(*bar).ScreenArea().width, full.width * Clamp01(amount), 0.01f);
        }
    }
}

struct NumberList : MultiSelectDropdown<int> {
    void Refresh() override { Shown = SelectedValues(); }

    std::vector<int> Shown;

    ORVANE_MEMBERS(NumberList, (MultiSelectDropdown<int>))
};

TEST(MultiSelectDropdown, UntickingTakesOutOneOfEqualValues) {
    TestWorld world(
        {.Registrations = {Game::RegisterUtilsTypes, [](TypeRegistry& types) { types.Add<NumberList>(); }}});
    Assets::AddFile("Test/Entry.json", R"({"Name": "Entry", "Components": [{"$type": "Label"}, {"$type": "Picture"},
        {"$type": "Button"}, {"$type": "MultiSelectEntry", "Text": "@.", "Image": "@.", "Button": "@."}]})");
    SceneObject& canvas = world.Place(R"({"Name": "Canvas", "Components": [{"$type": "Canvas"},
        {"$type": "NumberList", "EntryTemplate": "@Test/Entry", "ScrollContent": "@."}]})");
    NumberList& list = *canvas.GetComponent<NumberList>();
    list.Initialise({{"One", 1}, {"Two", 2}, {"One again", 1}});

    for (const int entry : {0, 1, 2, 0}) canvas.Child(entry).GetComponent<Button>()->Click();
    EXPECT_THAT(list.Shown, ElementsAre(2, 1));
    EXPECT_FALSE(canvas.Child(0).GetComponent<Picture>()->IsEnabled());
    EXPECT_TRUE(canvas.Child(2).GetComponent<Picture>()->IsEnabled());
}

TEST(SpriteSwapToggle, ShowsItsBackgroundOnlyWhileItIsOff) {
    TestWorld world({.Registrations = {Game::RegisterUtilsTypes}});
    SceneObject& canvas = world.Place(R"({"Name": "Canvas", "Components": [{"$type": "Canvas"}], "Children": [
        {"Name": "Back", "Components": [{"$type": "Picture"}]},
        {"Name": "Switch", "Components": [{"$type": "SpriteSwapToggle", "IsOn": true,
                                           "TargetGraphic": "@/Canvas/Back"}]}]})");
    const Picture& background = *canvas.Child(0).GetComponent<Picture>();
    EXPECT_FALSE(background.IsEnabled());

    canvas.Child(1).GetComponent<Toggle>()->SetOn(false);
    EXPECT_TRUE(background.IsEnabled());
}

}  // namespace
}  // namespace Veskar::Mirel::Utils
