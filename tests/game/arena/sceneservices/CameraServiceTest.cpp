/*
 * Drives a camera that follows a walking figure and checks where both end up. The fixture puts
 * hero, camera and app into one world; Follow registers the service under test and initialises it,
 * after which a test advances frames and compares positions. Follow passes on the address of the
 * field-of-view data, so callers keep that object alive while frames run.
 */
#include <gtest/gtest.h>

#include "engine/physics/SmoothedMotion.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/sceneservices/CameraService.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

struct Walker : Component {
    // The direction (3, 0, 4) has length 5, so the hero covers 5 units a second, the speed that
    // the glide test expects of the camera.
    void OnPhysicsStep() override { GetTransform().Move(Vector3{3, 0, 4} * Clock::StepLength); }
};

struct ArenaCamera : testing::Test {
    ArenaCamera() {
        // The screen size is static state and one test changes it, so each test sets it anew.
        Screen::SetSize({720, 1280});
        hero.GetTransform().SetPosition({1, 0, 2});
        hero.GetObject().AddComponent<SmoothedMotion>();
    }

    CameraService& Follow(Axis axisLock, const IFovData& fov) {
        auto& service = app.ServiceManager().AddNewService<CameraService>(hero.GetTransform(), camera, axisLock, &fov);
        service.Initialise();
        return service;
    }

    const FixedFovData usual{14.2f};
    // Must stay above the references: members initialise in order of declaration, and each of
    // those calls world.Add.
    TestWorld world;
    Walker& hero = world.Add<Walker>("Hero");
    Camera& camera = world.Add<Camera>("Camera");
    Framework::Flow::Mono::AppMono& app = world.Add<Framework::Flow::Mono::AppMono>("App");
};

TEST_F(ArenaCamera, KeepsTheWalkingHeroStillOnScreenAndGlidesEvenly) {
    Follow(Axis::None, usual);
    const Vector3 onScreen = camera.WorldToScreen(hero.GetTransform().Position());
    world.RunFrames(5);

    for (int frame = 0; frame < 30; ++frame) {
        const Vector3 before = camera.GetTransform().Position();
        world.RunFrames();
        EXPECT_NEAR(Distance(camera.WorldToScreen(hero.GetTransform().Position()), onScreen), 0, 0.01f);
        // 5 units a second over 60 frames is about 0.083 a frame. A camera that jumped with the
        // physics steps would miss it in some frames.
        EXPECT_NEAR(Distance(camera.GetTransform().Position(), before), 5.f / 60, 1e-3f);
    }
}

TEST_F(ArenaCamera, StaysPutAlongALockedAxis) {
    for (const Axis axis : {Axis::X, Axis::Y}) {
        const CameraService& service = Follow(axis, usual);
        const Vector3 start = service.GetCurrentPosition();
        world.Run(1);

        const Vector3 free = hero.GetTransform().Position() + Vector3{0, 22, -18};
        // The lock called Y holds the world's z, since height is 22 in both cases.
        const Vector3 expected = axis == Axis::X ? Vector3{start.x, 22, free.z} : Vector3{free.x, 22, start.z};
        EXPECT_NEAR(Distance(service.GetCurrentPosition(), expected), 0, 1e-4f);
        // Leaves the next axis with a single service moving the camera.
        app.ServiceManager().RemoveService(&service);
    }
}

TEST_F(ArenaCamera, FitsAChangedScreenAndSeesTheNearEdgeOfATallOne) {
    DynamicFovData fov;
    fov.DefaultResolution = {720, 1280};
    fov.DefaultFov = 20;
    Follow(Axis::None, fov);

    Screen::SetSize({720, 2560});
    world.RunFrames();
    // The width is unchanged and the height doubled, so the size doubles from 20 to 40.
    EXPECT_NEAR(camera.OrthographicSize, 40, 0.01f);

    const View view = camera.GetView();
    const Vector3 edge = view.FromViewport({0.5f, 0.001f, 0});
    // Follows the view ray from the lower screen edge to the ground and to 4 units above it; both
    // points must be seen.
    for (const float height : {0.f, 4.f})
        EXPECT_TRUE(camera.Sees({edge + view.Forward * ((height - edge.y) / view.Forward.y), {}})) << height;
}

TEST_F(ArenaCamera, StaysWhereItIsWhenTheHeroIsGone) {
    const CameraService& service = Follow(Axis::None, usual);
    hero.GetObject().Destroy();
    world.RunFrames(3);

    // The hero started at (1, 0, 2), and the offset (0, 22, -18) gives this point.
    EXPECT_EQ(service.GetCurrentPosition(), Vector3(1, 22, -16));
}

}  // namespace
}  // namespace Veskar::Mirel::Game
