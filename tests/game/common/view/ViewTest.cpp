#include <gtest/gtest.h>

#include "engine/base/Errors.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "game/common/view/Fov.h"
#include "game/common/view/SpawnBounds.h"
#include "game/common/view/ViewBoundsController.h"
#include "player/joystick/InputVariable.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

/// The plain view box is 40 m wide and 35 m deep.
struct ViewBoxes : testing::Test {
    ViewBoxes() {
        Screen::SetSize({200, 100});
        camera.OrthographicSize = 10;
        view.Connect(&input, hero, camera);
        view.Initialise({5, 5});
    }

    ViewBoundsController::InputVariable input;
    TestWorld world;
    Camera& camera = world.Add<Camera>("Camera");
    Transform& hero = SceneObject::Create("Player").GetTransform();
    ViewBoundsController& view = world.Add<ViewBoundsController>("View");
};

TEST_F(ViewBoxes, FollowTheHeroAtEachWriteOfTheSteering) {
    EXPECT_TRUE(view.ShouldBeCulled({1, 0, 0}));

    hero.SetPosition({4, 0, 0});
    input.SetValue({});
    EXPECT_EQ(view.CameraBounds(), Bounds({4, -1, 0}, {20, 2.5f, 17.5f}));
    EXPECT_FALSE(view.ShouldBeCulled({34, 0, 22.5f}));
    EXPECT_TRUE(view.ShouldBeCulled({34.1f, 0, 0}));

    input.SetValue({0.5f, 0, 0});
    EXPECT_EQ(view.EnemiesPersistenceBounds().Centre, Vector3(3, -1, 0));

    view.SetEnabled(false);
    input.SetValue({0, 1, 0});
    EXPECT_EQ(view.EnemiesPersistenceBounds().Centre, Vector3(3, -1, 0));
}

TEST_F(ViewBoxes, StayInsideAClosedArena) {
    view.SetEnvironmentBounds({{}, {50, 10, 50}}, {6, 6});
    hero.SetPosition({45, 0, 45});
    input.SetValue({});
    EXPECT_EQ(view.CameraBounds().Max(), Vector3(47, 1.5f, 50));
    EXPECT_EQ(view.CameraSize(), Vector3(40, 5, 35)) << "a weapon for all in sight reaches no less far for it";
    EXPECT_EQ(view.EnemiesPersistenceBounds().Max(), Vector3(50, 1.5f, 50));
}

TEST_F(ViewBoxes, NobodyAppearsBesideAHeroAtTheWall) {
    hero.SetPosition({0, 0, 48});
    ClampedBoundsProvider band({{}, {50, 10, 50}}, hero, camera, {5, 5}, {10, 10});
    band.OnUpdate(0);
    for (int draw = 0; draw < 500; ++draw) ASSERT_GT(Distance(band.DrawPosition(BoundsZone::Top), hero.Position()), 17);
}

TEST_F(ViewBoxes, ABandThatIsMeantToLieInViewKeepsToItsSide) {
    TransformSpawnBoundsProvider open(hero, camera, {-6, -6}, {-4, -4});
    TransformSpawnBoundsProvider line(hero, camera, {-6, -6}, {-6, -6});
    ClampedBoundsProvider walled({{}, {50, 10, 50}}, hero, camera, {-6, -6}, {-4, -4});
    TransformSpawnBoundsProvider* const bands[] = {&open, &line, &walled};
    for (TransformSpawnBoundsProvider* band : bands) {
        band->OnUpdate(0);
        for (int draw = 0; draw < 100; ++draw) ASSERT_GE(band->DrawPosition(BoundsZone::Top).z, 11.5f);
    }
}

TEST_F(ViewBoxes, TakeTheSidesOfACorridor) {
    view.SetCorridorBounds({{1, 0, 0}, {7, 0, 0}});
    hero.SetPosition({4, 0, 100});
    input.SetValue({});
    EXPECT_EQ(view.GetViewBounds(), Bounds({1, -1, 100}, {7, 2.5f, 17.5f}));
}

TEST_F(ViewBoxes, EachZoneFillsItsPartOfTheBand) {
    TransformSpawnBoundsProvider band(hero, camera, {5, 5}, {10, 10});
    band.OnUpdate(0);
    const std::tuple<BoundsZone, Vector3, Vector3> cases[] = {
        {BoundsZone::Top, {-30, 0, 22.5f}, {30, 0, 27.5f}},    {BoundsZone::Bottom, {-30, 0, -27.5f}, {30, 0, -22.5f}},
        {BoundsZone::Left, {-40, 0, -22.5f}, {-30, 0, 27.5f}}, {BoundsZone::Right, {30, 0, -22.5f}, {40, 0, 27.5f}},
        {BoundsZone::TopRight, {0, 0, 0}, {40, 0, 27.5f}},     {BoundsZone::TopLeft, {-40, 0, 0}, {0, 0, 27.5f}},
        {BoundsZone::BottomLeft, {-40, 0, -27.5f}, {0, 0, 0}}, {BoundsZone::BottomRight, {0, 0, -27.5f}, {40, 0, 0}}};
    for (const auto& [zone, min, max] : cases) {
        std::optional<Bounds> covered;
        for (int draw = 0; draw < 2000; ++draw) {
            const Vector3 point = SpawnBoundsUtils::GetPositionFromZone(zone, band.InnerBounds(), band.OuterBounds());
            ASSERT_FALSE(band.InnerBounds().Grown(-0.001f).Contains(point));
            covered = covered.value_or(Bounds{point}).Including(point);
        }
        EXPECT_LT(Distance(covered->Min(), min) + Distance(covered->Max(), max), 0.6f) << static_cast<int>(zone);
    }
    EXPECT_THROW(SpawnBoundsUtils::GetPositionFromZone(BoundsZone::Center, {}, {}), ArgumentOutOfRangeError);
}

TEST_F(ViewBoxes, AClampedBandKeepsAStripAlongTheWallsAndOutlastsTheHero) {
    ClampedBoundsProvider band({{}, {50, 10, 50}}, hero, camera, {5, 5}, {10, 10});
    hero.SetPosition({45, 0, 45});
    band.OnUpdate(0);
    hero.GetObject().Destroy();
    world.RunFrames();
    band.OnUpdate(0);
    EXPECT_EQ(band.InnerBounds().Max(), Vector3(47.5f, 1.5f, 47.5f));
    EXPECT_EQ(band.OuterBounds().Max(), Vector3(50, 1.5f, 50));
}

TEST_F(ViewBoxes, ABandInACorridorSlidesAlongItAndHasNoSides) {
    hero.SetPosition({4, 0, 100});
    const std::pair<Axis, Vector3> cases[] = {
        {Axis::X, {1, -1, 100}}, {Axis::Y, {4, -1, 2}}, {Axis::None, {4, -1, 100}}};
    for (const auto& [lock, centre] : cases) {
        Screen::SetSize({50, 100});
        FollowerOriginSpawnBoundsProvider band({{1, 0, 2}, {8, 5, 500}}, hero, camera, lock, {5, 5}, {10, 10});
        Screen::SetSize({200, 100});  // the phone is turned
        band.OnUpdate(0);
        EXPECT_EQ(band.InnerBounds(), Bounds(centre, {8, 2.5f, 22.5f}));
        EXPECT_EQ(band.OuterBounds(), Bounds(centre, {8, 2.5f, 27.5f}));
    }
}

TEST(Walls, StandOnlyAlongTheAxesOnWhichTheirFieldHasALength) {
    const Vector3 farAway{500, 3, -700};
    const std::tuple<Walls, Vector3, Vector3> cases[] = {
        {{}, farAway, farAway},
        {Walls({{1, 0, 2}, {6, 10, 0}}), {7, 3, -700}, {6, 3, -700}},
        {Walls({{1, 0, 2}, {6, 0, 9}}), {7, 3, -7}, {6, 3, -6}},
    };
    for (const auto& [walls, kept, keptWithMargin] : cases) {
        EXPECT_EQ(walls.Contains(farAway), kept == farAway);
        EXPECT_TRUE(walls.Contains(kept));
        EXPECT_EQ(walls.Keep(farAway), kept);
        EXPECT_EQ(walls.Keep(farAway, 1), keptWithMargin);
    }
    EXPECT_EQ(Walls({{1, 0, 2}, {6, 0, 9}}).Keep(farAway, 7), Vector3(1, 3, 0)) << "in the middle of a narrow one";
}

TEST(Fov, ShowsAboutTheSameWidthOnEveryScreen) {
    TestWorld world;
    DynamicFovData data;
    data.DefaultResolution = {720, 1280};
    data.DefaultFov = 14.2f;
    data.Match = 0.15f;
    const auto provider = FovFactory::GetProvider(&data);
    const std::pair<Vector2Int, float> cases[] = {{{720, 1280}, 16.0f}, {{1080, 2340}, 13.6f}, {{1280, 720}, 23.6f}};
    for (const auto& [screen, width] : cases) {
        Screen::SetSize(screen);
        EXPECT_NEAR(2 * provider->GetFov() * Screen::Aspect(), width, 0.05f);
    }

    const FixedFovData fixed(12);
    EXPECT_EQ(FovFactory::GetProvider(&fixed)->GetFov(), 12);
    EXPECT_THROW(FovFactory::GetProvider(nullptr), ArgumentOutOfRangeError);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
