/*
 * Plays effects and runs the small movers that belong to them in a test world, then looks at the
 * particles, poses and lines that come out. The tests of shipped effects load real prefabs and
 * data, while those of single components write a small JSON template and instantiate it, so the
 * components are read from JSON before they run. Time is moved by hand: whole seconds or frames
 * for most tests, physics steps for the rotators.
 */
#include <gtest/gtest.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/base/Clock.h"
#include "engine/render/LineRenderer.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/Scenes.h"
#include "game/common/effects/Landing.h"
#include "game/common/effects/Types.h"
#include "game/common/effects/Vfx.h"
#include "game/common/effects/VfxTrigger.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game {
namespace {

// The fixture registers the effect types with its world, which lets the "$type" names in the test
// templates be turned into components.
struct Effects : testing::Test {
    /// An object one metre to the right of its parent.
    Transform& ChildWith(const std::string& components) {
        // The text is pasted inside a JSON array, so a test may pass several components with
        // commas between them.
        Assets::AddFile("Test/Thing.json",
                        R"({"Name": "Parent", "Children": [{"Name": "Child", "Position": [1, 0, 0], "Components": [)" +
                            components + "]}]}");
        return Assets::Load<Template>("Test/Thing")->Instantiate().Child(0).GetTransform();
    }
    const Template& Shipped(const std::string& name) { return *Assets::Load<Template>("Prefabs/Effects/" + name); }

    TestWorld world{{.Registrations = {RegisterEffectsTypes}}};
};

TEST_F(Effects, EveryShippedOneShowsSomethingAndReturnsInGameTime) {
    const std::vector<VfxData*> all = Assets::LoadAll<VfxData>("Data/Effects");
    ASSERT_FALSE(all.empty());
    for (const VfxData* data : all) {
        SCOPED_TRACE(data->Name());
        VfxPoolItem* item = VfxPoolItem::Build(*data);
        ASSERT_TRUE(item);
        item->Setup();
        // The second round shows that an item which has played and become free can be acquired and
        // played again.
        for (int use = 0; use < 2; ++use) {
            item->Acquire();
            item->Play();
            // Four seconds pass with game time stopped; an item that counted real time would be
            // over before its particles are counted.
            Clock::SetTimeScale(0);
            world.Run(4);
            Clock::SetTimeScale(1);
            world.RunFrames(3);
            std::size_t particles = 0;
            for (auto* system : item->GetObject().GetComponentsInChildren<ParticleSystem>())
                particles += system->Particles().size();
            EXPECT_GT(particles, 0u);

            // With the three frames, 0.05 s at 60 frames a second, the item is now 0.03 s short of
            // its duration. The next 0.06 s carry it 0.03 s past, so it must become free inside
            // that narrow span.
            world.Run(item->GetComponent<ParticleSystem>()->Duration - 0.08);
            EXPECT_FALSE(item->IsFree());
            world.Run(0.06);
            EXPECT_TRUE(item->IsFree());
        }
    }
}

TEST_F(Effects, ATriggerReusesCopiesThatHavePlayedButNotThoseOfAnEarlierScene) {
    const Template& death = Shipped("EnemyDeath");
    SceneObject& first = VfxTrigger::Play(death, {.Scale = 3});
    SceneObject& second = VfxTrigger::Play(death, {.Seconds = 5});
    EXPECT_NE(&first, &second);
    world.Run(0.3);
    EXPECT_FALSE(first.IsActive());
    EXPECT_TRUE(second.IsActive());

    VfxTrigger::Play("Prefabs/Effects/EnemyDeath", {7, 0, 0});
    world.RunFrames();
    // The copy last played at scale 3, so reuse has to put the scale back. Exactly seven
    // particles, near the new place at x = 7, show that none of the earlier play remain.
    EXPECT_EQ(first.GetTransform().Scale(), Vector3::One());
    ASSERT_EQ(first.GetComponent<ParticleSystem>()->Particles().size(), 7u);
    EXPECT_NEAR(first.GetComponent<ParticleSystem>()->Particles()[0].Position.x, 7, 1);

    // Six seconds outlast the 5 asked for above, so both copies have finished and would be up for
    // reuse, had the change of scene not ended them. Playing must then produce a live copy.
    world.Run(6);
    Scenes::Define("Next", [](SceneObject&) {});
    ASSERT_TRUE(Scenes::LoadNow("Next"));
    EXPECT_TRUE(VfxTrigger::Play(death, {}).IsActive());
}

TEST_F(Effects, ATriggerReportsWhatItCannotPlay) {
    world.ExpectWarning("Path for vfx is null!");
    VfxTrigger::Play("", {});
    world.ExpectError("No vfx for prefab path: Prefabs/ArenaCamera");
    VfxTrigger::Play("Prefabs/ArenaCamera", {});
}

TEST_F(Effects, ThreeBlastsASecondOnScreenHaveAWhiteCore) {
    Assets::Load<Template>("Prefabs/ArenaCamera")->Instantiate();
    const auto whiteCoresAt = [&](Vector3 place) {
        int count = 0;
        for (int blast = 0; blast < 5; ++blast) {
            SceneObject& copy = VfxTrigger::Play(Shipped("Blast"), {.Position = place});
            world.Run(0.1);
            // A blast without a white core still plays in full; its core is merely made
            // transparent, so the alpha of the tint tells the two apart.
            count += copy.FindChild("Core")->GetComponent<Renderer>()->Tint.a > 0;
        }
        return count;
    };
    EXPECT_EQ(whiteCoresAt({200, 0, 0}), 0);
    // The five blasts off screen ended just before and used up none of the allowance, so three of
    // these five still get their white core.
    EXPECT_EQ(whiteCoresAt({}), 3);
    // The white cores of the last round began at 0, 0.1 and 0.2 s. The next blasts come at 1.05,
    // 1.15 and 1.25 s, so each time one more old core is over a second past and makes room.
    world.Run(0.55);
    EXPECT_EQ(whiteCoresAt({}), 3);
}

TEST_F(Effects, AnAirStrikeRestsAtItsTargetUntilItIsShownAgain) {
    Transform& plane = ChildWith(R"({"$type": "AirStrikeFromToMovementLerp", "TargetTransform": "@.", "Speed": 1,
        "Duration": 2, "RotateWithMovement": true, "Movements": [{"From": [-10, 5, 0], "To": [10, 5, 0]}]})");
    world.Run(3);
    EXPECT_EQ(plane.Position(), Vector3(10, 5, 0));
    EXPECT_NEAR(plane.Forward().x, 1, 0.001f);

    plane.GetObject().SetActive(false);
    plane.GetObject().SetActive(true);
    // Showing the plane again restarts its flight: one second of the two is half the way from -10
    // to 10, so x is about 0.
    world.Run(1);
    EXPECT_NEAR(plane.Position().x, 0, 0.2f);
}

TEST_F(Effects, APingPongRotatorSweepsToBothSides) {
    Transform& arm =
        ChildWith(R"({"$type": "PingPongRotator", "Transform": "@.", "MaxAngle": 30, "Speed": 60, "Axis": [0, 1, 0]})");
    // A step is 0.02 s, so 25 steps at 60 degrees a second turn the arm by 30. It therefore passes
    // the middle, +30, the middle and -30 in turn. The tolerance of 1.3 leaves room for one step
    // of 1.2 degrees.
    for (const float angle : {0.f, 30.f, 0.f, -30.f}) {
        world.RunSteps(25);
        EXPECT_NEAR(DeltaAngle(angle, arm.Rotation().EulerAngles().y), 0, 1.3f);
    }
}

TEST_F(Effects, AnAroundRotatorCirclesItsPivot) {
    Transform& moon = ChildWith(R"({"$type": "AroundRotator", "Transform": "@/Parent", "Angle": 45, "Speed": 2})");
    // 50 steps are one second, and 45 degrees times a speed of 2 make a quarter turn, from (1, 0,
    // 0) to (0, 1, 0).
    world.RunSteps(50);
    EXPECT_LT(Distance(moon.Position(), Vector3::Up()), 0.001f);
}

TEST_F(Effects, AGroundMarkKeepsItsHeightAndHeadingBelowATurningParent) {
    Transform& mark =
        ChildWith(R"({"$type": "AxisMover", "Axis": "Y", "Y": 0.5}, {"$type": "ParentEulerRotationInverter"})");
    // The parent's quarter turn swings the child from (1, 0, 0) to (0, 0, -1) and its height would
    // lift it to 6. The mark follows the swing in x and z but keeps its own height of 0.5 and an
    // unturned rotation.
    mark.Parent()->SetLocalPose({0, 6, 0}, Quaternion::Euler(0, 90, 0), Vector3::One());
    world.RunFrames();
    EXPECT_EQ(mark.Position(), Vector3(0, 0.5f, -1));
    EXPECT_EQ(mark.Rotation(), Quaternion::Identity());
}

TEST_F(Effects, AWatcherFacesTheHeroAndStaysLevel) {
    SceneObject::Create("Player").GetTransform().SetPosition({-4, 3, 0});
    Transform& eye = ChildWith(R"({"$type": "PlayerTargetRotatorController"})");
    world.RunFrames();
    // From (1, 0, 0) to the hero is (-5, 3, 0); with the height dropped that points along -x, a
    // yaw of -90 and no pitch.
    EXPECT_EQ(eye.Rotation(), Quaternion::Euler(0, -90, 0));
}

TEST_F(Effects, ARandomPitchNeverFlipsTheOtherAngles) {
    Transform& slash = ChildWith(R"({"$type": "RandomRotation"})");
    for (int showing = 0; showing < 30; ++showing) {
        slash.GetObject().SetActive(false);
        slash.GetObject().SetActive(true);
        // Past a pitch of 90 degrees the same rotation can also be written with the other two
        // angles turned by 180. A mix of both forms would turn Right to -x, which this line
        // catches. The next one asks that the slash point at least 30 degrees upwards.
        EXPECT_NEAR(slash.Right().x, 1, 0.001f);
        EXPECT_GE(slash.Forward().y, 0.499f);
    }
}

TEST_F(Effects, ALandingLeavesItsEffectWhereItStandsOrWarns) {
    Assets::AddFile("Test/Dust.json", R"({"Name": "Dust"})");
    Landing& landing =
        *ChildWith(R"({"$type": "Landing", "particleEffectPath": "Test/Dust"})").GetObject().GetComponent<Landing>();
    landing.TriggerLandingVfx();
    // The effect takes the world position of the landing object, which the template puts at x = 1.
    EXPECT_EQ(Ref(Scenes::FindObject("Dust"))->GetTransform().Position(), Vector3(1, 0, 0));

    landing.particleEffectPath = "Test/Nothing";
    world.ExpectWarning("Failed to load particle effect prefab.");
    landing.TriggerLandingVfx();
}

TEST_F(Effects, AnAreaLineLeavesItsGapsEmpty) {
    // The circle is 12.57 long, so a dash of 6.28 covers just under half of it and the gap of 6.3
    // the rest. All 50 points must then lie on the half with z from 0 up; a line drawn through the
    // gap would have points below.
    Transform& area = ChildWith(R"({"$type": "LineRenderer"},
        {"$type": "AreaOfEffectLineBasic", "Radius": 2, "DashLength": 6.28, "GapLength": 6.3})");
    world.RunFrames();
    const std::vector<Vector3>& points = area.GetObject().GetComponent<LineRenderer>()->Points;
    EXPECT_EQ(points.size(), 50u);
    for (const Vector3 point : points) {
        EXPECT_FLOAT_EQ(point.Length(), 2);
        EXPECT_GE(point.z, 0);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game
