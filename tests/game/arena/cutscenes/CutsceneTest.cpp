/*
 * Plays cutscenes, a zoom and an animation event's effect in a TestWorld and checks what they do
 * to the camera, the pause and the scene. The fixture builds an app with a time scale service, a
 * hero and the arena camera, then starts a CameraService on top of them. A cutscene test starts
 * the coroutine in `caller`, moves time on with world.Run and compares the state before, during
 * and after. ExpectTheArenasOwnView is the shared measure of whether the camera has been handed
 * back.
 */
#include <gtest/gtest.h>

#include "app/AllTypes.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleSystem.h"
#include "framework/flow/mono/AppMono.h"
#include "game/arena/cutscenes/AnimationVfxTrigger.h"
#include "game/arena/cutscenes/CameraSizeAnimator.h"
#include "game/arena/cutscenes/CeremonySignals.h"
#include "game/arena/cutscenes/CutsceneMono.h"
#include "game/arena/sceneservices/CameraService.h"
#include "game/combat/hero/Player.h"
#include "game/common/pooling/PoolingService.h"
#include "game/common/timescale/TimeScaleService.h"
#include "game/common/utils/ServicesData.h"
#include "game/common/view/ViewBoundsController.h"
#include "player/animation/AnimationFSMMono.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

struct Cutscene : testing::Test {
    // Runs after all members below are built, because the service needs the hero's transform, the
    // camera and the address of `fov`.
    Cutscene() { services.AddNewService<CameraService>(hero.GetTransform(), camera, Axis::None, &fov).Initialise(); }

    static SceneObject& Make(const std::string& path) { return Assets::Load<Template>(path)->Instantiate(); }
    // The text goes under one fixed asset name, so a test here authors at most one object through
    // it.
    static SceneObject& Author(const std::string& text) {
        Assets::AddFile("Authored.json", text);
        return Make("Authored");
    }

    /// It stands at x = 30, and flies to 10 m above that in a second.
    static ObjectiveCutsceneMono& AuthorFlight() {
        // The waypoints are relative to the object, so the last one, (0, 10, 0), ends the flight
        // at (30, 10, 0). The timeline moves PathPosition from 0 to 1 in one second, and has to
        // use unscaled time because the cutscene pauses the game while it plays.
        return *Author(R"({ "Name": "Flight", "Position": [30, 0, 0], "Components": [
            { "$type": "ObjectiveCutsceneMono", "VirtualCamera": "@./Eye", "CameraPath": "@.", "PlayableDirector": "@." },
            { "$type": "CameraPath", "Waypoints": [[1, 2, 3], [0, 10, 0]] },
            { "$type": "Timeline", "UsesUnscaledTime": true,
              "Tracks": [ { "Path": "Eye", "Property": "VirtualCamera.PathPosition", "Keys": [[0, 0], [1, 1]] } ] } ],
            "Children": [ { "Name": "Eye", "Active": false,
                            "Components": [ { "$type": "VirtualCamera", "Path": "@/Flight" } ] } ] })")
                    .GetComponent<ObjectiveCutsceneMono>();
    }

    // The view counts as the arena's own when it sits at the camera's transform and its half
    // height equals the fixed 14.2 of `fov`.
    void ExpectTheArenasOwnView() const {
        EXPECT_NEAR(Distance(camera.GetView().Position, camera.GetTransform().Position()), 0, 1e-3f);
        EXPECT_NEAR(camera.GetView().HalfSize.y, fov.Fov(), 1e-3f);
    }

    // Members are built in this order and destroyed in reverse. `fov` outlives the world that
    // holds the service using it, `world` registers the types before a template is loaded, and
    // `caller` drops its routines while their objects still exist.
    const FixedFovData fov{14.2f};
    TestWorld world{{.Registrations = {RegisterAllTypes}}};
    Framework::Service::ServiceManager& services = world.Add<Framework::Flow::Mono::AppMono>("App").ServiceManager();
    Services::TimeScaleService& timeScale = services.AddNewService<Services::TimeScaleService>();
    Player& hero = *Make(Player::TemplatePath).GetComponent<Player>();
    Camera& camera = *Make("Prefabs/ArenaCamera").GetComponent<Camera>();
    RoutineSet caller;
};

TEST_F(Cutscene, TheEntryBringsInHeroAndHudAndHandsTheCameraBackWithoutACut) {
    Assets::Load<ServicesData>(ServicesData::ResourcePath)->PoolingService =
        std::make_shared<Mirel::Services::PoolingService>();
    Assets::AddFile("Slide.json", R"({ "$type": "AnimationClip", "Length": 0.3 })");
    auto* hud = Author(R"({ "Name": "Hud", "Components": [ { "$type": "ClipPlayer" },
                            { "$type": "AnimationFSMMono", "States": { "Enter": "@Slide" } } ] })")
                    .GetComponent<Framework::Animation::AnimationFSMMono>();
    SceneObject& entry = Make("Prefabs/Cutscenes/Entry");
    // Both signals get their targets before the coroutine starts, since the prefab itself can't
    // know this test's hero or HUD.
    entry.GetComponentInChildren<PlayerSignal>()->Initialise(hero, world.Add<ViewBoundsController>("Bounds"));
    entry.GetComponentInChildren<AnimationFSMMonoSignal>()->Initialise(hud);

    const RoutineHandle ceremony = caller.Start(entry.GetComponent<CeremonyCutsceneMono>()->DoCutsceneCoroutine());
    // Starting alone must not move the view, otherwise the cutscene would open with a jump.
    ExpectTheArenasOwnView();
    world.Run(1);
    // Halfway, the view is closer than the arena's 14.2 and the hero has no view yet.
    EXPECT_LT(camera.GetView().HalfSize.y, 11);
    EXPECT_FALSE(hero.GetPlayerView());

    // At 1.95 s the ceremony still runs, yet the camera already shows the arena's view. Its end at
    // about 2 s therefore changes nothing on screen.
    world.Run(0.95);
    EXPECT_TRUE(ceremony.IsRunning());
    EXPECT_TRUE(hero.GetPlayerView());
    EXPECT_EQ(hud->GetCurrentState(), "Enter");
    ExpectTheArenasOwnView();

    world.Run(0.1);
    EXPECT_FALSE(ceremony.IsRunning());
    EXPECT_FALSE(entry.GetComponentInChildren<Renderer>()) << "Nothing of it stays in sight";
    EXPECT_FALSE(entry.GetComponentInChildren<VirtualCamera>());
}

TEST_F(Cutscene, AnObjectiveStopsTheGameForItsFlightAndASecondMore) {
    caller.Start(AuthorFlight().DoCutsceneCoroutine());
    ExpectTheArenasOwnView();

    // One second of flight and one more make 2 s, so the pause still holds at 1.9 s and is gone at
    // 2.1 s.
    world.Run(1.9);
    EXPECT_TRUE(timeScale.IsPaused());
    EXPECT_NEAR(Distance(camera.GetView().Position, {30, 10, 0}), 0, 1e-3f);
    world.Run(0.2);
    EXPECT_FALSE(timeScale.IsPaused());
    ExpectTheArenasOwnView();
}

TEST_F(Cutscene, OneThatIsCutShortLetsGoOfGameAndCamera) {
    ObjectiveCutsceneMono& flight = AuthorFlight();
    caller.Start(flight.DoCutsceneCoroutine());
    world.Run(0.5);
    // Stopping halfway through the flight must release pause and camera at once: no frame runs
    // before the checks.
    caller.StopAll();
    EXPECT_FALSE(timeScale.IsPaused());
    ExpectTheArenasOwnView();

    caller.Start(flight.DoCutsceneCoroutine());
    // The routine belongs to `caller`, not to the flight, so destroying the object doesn't stop
    // it. The pause has to be released by the destruction itself.
    flight.GetObject().Destroy();
    world.RunFrames();
    EXPECT_FALSE(timeScale.IsPaused());

    // Its routine runs out later, and leaves the pause of a scene change alone.
    timeScale.AddPauseReason(Services::PauseReason::SceneTransition);
    // Three seconds outlast the two of the cutscene. The game stays paused because the late ending
    // may only take back its own reason, not SceneTransition.
    world.Run(3);
    EXPECT_TRUE(timeScale.IsPaused());
}

TEST_F(Cutscene, AZoomAddsBothOffsetsToTheFieldOfViewItBeganWith) {
    const SceneObject& eye = Author(R"({ "Name": "Eye", "Components": [ { "$type": "VirtualCamera", "FieldOfView": 40 },
        { "$type": "CameraSizeAnimator", "OffSetFov": 5, "OffSetFovPercentage": 0.1 } ] })");
    world.RunFrames(3);

    // 40 + 5 + 10% of 40 = 49. Three frames have run, so the sum must be taken from the starting
    // value: adding to the current one would give 58.9 on a second pass, and a percentage of 45
    // would give 49.5.
    EXPECT_FLOAT_EQ(eye.GetComponent<VirtualCamera>()->FieldOfView, 49);
}

TEST_F(Cutscene, AnEventsEffectIsOffsetAsItsObjectIsTurned) {
    auto& trigger = world.Add<AnimationVfxTrigger>("Claw");
    // A quarter turn about y carries the offset (0, 0, 2) to (2, 0, 0), which puts the effect at
    // (7, 0, 0).
    trigger.GetTransform().SetLocalPose({5, 0, 0}, Quaternion::Euler(0, 90, 0), Vector3::One());
    auto& ahead = Assets::Make<Vector3Variable>();
    ahead.Value = {0, 0, 2};

    // The second object is not a Vector3Variable, so it gives no offset and the effect appears at
    // the trigger's own place.
    const std::pair<Asset*, Vector3> cases[] = {{&ahead, {7, 0, 0}}, {&Assets::Make<TextAsset>(), {5, 0, 0}}};
    for (const auto& [object, place] : cases) {
        CallOperation(trigger,
                      {.Operation = "PlayWithOffset", .Object = object, .Text = "Prefabs/Effects/LevelUpRing"});
        // Searches everything in play, so an effect left from the first case does no harm: only
        // one at the expected place counts.
        EXPECT_TRUE(std::ranges::any_of(Renderer::AllInPlay(), [place = place](const Renderer* effect) {
            return As<ParticleSystem>(effect) && Distance(effect->GetTransform().Position(), place) < 1e-3f;
        }));
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
