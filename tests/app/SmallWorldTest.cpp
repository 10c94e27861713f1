#include "app/smallworld/SmallWorld.h"
#include "app/smallworld/Types.h"
#include "engine/assets/Assets.h"
#include "engine/device/Lifecycle.h"
#include "engine/input/Input.h"
#include "engine/ui/Rectangle.h"
#include "player/localisation/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::SmallWorld {
namespace {

void Tap(TestWorld& world, std::string_view path) {
    const SceneObject* button = Scenes::FindObject(path);
    ASSERT_NE(button, nullptr) << path;
    const Vector2 middle = button->GetComponent<Rectangle>()->ScreenArea().Centre();
    Input::Feed(TouchEvent{0, TouchPhase::Began, middle});
    Input::Feed(TouchEvent{0, TouchPhase::Ended, middle});
    world.RunFrames(3);
}

/// Fires one shot at two crabs that stand in one spot, far from the rest; tells how many of them are left.
int ShootAtTwins(TestWorld& world) {
    const Vector3 spot{500, 0, 500};
    SceneObject& tide = *Scenes::FindObject("Tide");
    SceneObject &first = tide.Child(0), &second = tide.Child(1);
    for (SceneObject* crab : {&first, &second}) {
        crab->SetActive(true);
        crab->GetTransform().SetPosition(spot);
    }
    Assets::Load<Template>("Prefabs/SmallWorld/Shot")->Instantiate({.Position = spot - Vector3{0, 0, 0.4f}});
    world.RunSteps(3);
    return first.IsActive() + second.IsActive();
}

std::string PlayTheTour(std::uint64_t seed) {
    TestWorld world({.Seed = seed, .Registrations = {Core::Localisation::RegisterTypes, RegisterTypes}});
    Scenes::LoadNow("SmallWorld");
    world.RunFrames(2);
    EXPECT_EQ(ShootAtTwins(world), 1);
    world.Run(10);

    Tap(world, "Pause");
    const auto steps = Clock::StepNumber();
    world.Run(2);
    EXPECT_EQ(Clock::StepNumber(), steps);
    Tap(world, "Popup/Card/Close");
    world.Run(5);
    EXPECT_GT(Clock::StepNumber(), steps);

    Tap(world, "Pause");
    Tap(world, "Leave");
    EXPECT_EQ(Scenes::ActiveName(), "SmallWorldShore");
    EXPECT_EQ(Scenes::FindComponent<Tide>(), nullptr);
    Tap(world, "Quit");
    EXPECT_TRUE(Lifecycle::IsQuitRequested());

    world.Quit();
    return world.LogText();
}

TEST(SmallWorld, PlaysFromStartToQuitAndOneSeedGivesOneLog) {
    const std::string log = PlayTheTour(7);

    EXPECT_THAT(log, testing::HasSubstr("Crab 50 was hit"));
    EXPECT_THAT(log, testing::HasSubstr("Goodbye"));
    EXPECT_EQ(PlayTheTour(7), log);
    EXPECT_NE(PlayTheTour(8), log);
}

}  // namespace
}  // namespace Veskar::SmallWorld
