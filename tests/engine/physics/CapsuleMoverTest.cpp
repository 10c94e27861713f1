/*
 * Drives a CapsuleMover and a SmoothedMotion through small worlds and checks where their objects
 * end up. Move takes effect at once, so positions and touches are read straight after it, while
 * news of triggers needs a physics step. The last test uses Runner instead, which shifts its
 * object in each step while frames come at another rate.
 */
#include "engine/physics/CapsuleMover.h"
#include "engine/physics/SmoothedMotion.h"
#include "tests/engine/physics/Playground.h"

namespace Orvane {
namespace {

CapsuleMover& AddHero(Playground& world) {
    auto& mover = world.AddObject("Hero", {}).AddComponent<CapsuleMover>();
    mover.SetCentre({0, 1, 0});
    return mover;
}

TEST(CapsuleMover, SlidesAlongAWallAndReportsItDuringTheMove) {
    Playground world;
    world.AddWall({0, 1, 3}, {40, 2, 0.1f}).SetLayer(4);
    CapsuleMover& hero = AddHero(world);
    std::vector<MoverTouch> touches;
    hero.OnTouch.Subscribe([&](const MoverTouch& touch) { touches.push_back(touch); });

    // The wall's near face is at 3 - 0.05 = 2.95, and the mover stops 0.5 short of it at 2.45
    // while keeping its whole sideways 5.
    EXPECT_LT(Distance(hero.Move({5, 0, 10}), {5, 0, 2.45f}), 1e-3f);
    ASSERT_EQ(touches.size(), 1u);
    EXPECT_EQ(touches[0].Layer, 4);
    EXPECT_EQ(touches[0].Normal, Vector3::Back());

    EXPECT_EQ(hero.Move({1, 0, 0}), (Vector3{1, 0, 0}));
    EXPECT_EQ(touches.size(), 1u);
}

TEST(CapsuleMover, NeitherClimbsARockNorSqueezesThroughAWedge) {
    Playground world;
    world.AddObject("Rock", {0.2f, 0, 2}).AddComponent<SphereCollider>();
    world.AddWall({-1.5f, 1, 8}, {0.2f, 2, 12}, 12);
    world.AddWall({1.5f, 1, 8}, {0.2f, 2, 12}, -12);
    CapsuleMover& hero = AddHero(world);

    // Asks for 45 units in all, but the walls close in until the gap is about one unit wide near z
    // = 12.15, where the mover must stick.
    for (int step = 0; step < 300; ++step) hero.Move({0, 0, 0.15f});
    EXPECT_EQ(hero.GetTransform().Position().y, 0);
    EXPECT_NEAR(hero.GetTransform().Position().z, 12.15f, 0.3f);
}

TEST(CapsuleMover, SetsOffTriggersAndWadesThroughEnemies) {
    Playground world;
    world.AddZone("Beacon", {0, 1, 3});
    Body& enemy = world.AddEnemy("Enemy", {0, 1, -3});
    CapsuleMover& hero = AddHero(world);

    hero.Move({0, 0, 3});
    EXPECT_THAT(world.NewsAfterStep(), testing::UnorderedElementsAre("Hero+Beacon", "Beacon+Hero"));
    hero.Move({0, 0, -5.8f});
    EXPECT_THAT(world.NewsAfterStep(), testing::IsSupersetOf({"Hero-Beacon", "Enemy+Hero"}));
    EXPECT_EQ(enemy.GetTransform().Position(), (Vector3{0, 1, -3}));
}

struct Runner : Component {
    float Expected = 0;

    void OnPhysicsStep() override {
        EXPECT_NEAR(GetTransform().Position().x, Expected, 1e-3f) << "a step sees the true place";
        GetTransform().Move({0.12f, 0, 0});
        Expected += 0.12f;
    }
};

TEST(SmoothedMotion, GivesEveryFrameTheSameStrideAndNoneAcrossAJump) {
    Playground world(1.0 / 60);
    auto& runner = world.Add<Runner>("Runner");
    runner.GetObject().AddComponent<SmoothedMotion>();
    Transform& transform = runner.GetTransform();
    world.RunFrames(3);
    for (int frame = 0; frame < 12; ++frame) {
        const float before = transform.Position().x;
        world.RunFrames();
        // 0.12 in a step of 0.02 seconds is 6 a second, hence 0.1 in a frame of 1/60.
        EXPECT_NEAR(transform.Position().x - before, 0.1f, 1e-3f);
    }

    // Expected must jump along with the position, or the check inside the next step fails. The
    // range of about 50 to 50.12 allows for no step or one, but not for a blend from the old place
    // near 1.5.
    transform.SetPosition({runner.Expected = 50, 0, 0});
    world.RunFrames();
    EXPECT_NEAR(transform.Position().x, 50.06f, 0.061f);
}

}  // namespace
}  // namespace Orvane
