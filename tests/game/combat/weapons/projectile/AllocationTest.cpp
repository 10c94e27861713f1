#include "tests/game/combat/weapons/projectile/ShotWorld.h"
#include "tests/support/Allocations.h"

namespace Veskar::Mirel::Game {
namespace {

TEST_F(ShotWorld, WarmFlightsAllocateNothing) {
    if (!k_countsAllocations) GTEST_SKIP();
    Assets::AddFile("Puff.json", R"({ "Name": "Puff", "Components": [{ "$type": "ParticleSystem" }] })");
    auto& dummy = AddDummy({0, 0, 3}, 1e6f);
    AddDummy({2, 0, 3}, 1e6f);
    const Members spark = {{"Direction", AtNearest("ForwardData", R"("IsHoming": true, )")},
                           {"Durability", Lasting(Hits(1), R"("VfxPath": "Puff", "VfxDuration": 0.2)")}};
    for (const std::string& modifiers : {Burning(R"("Duration": 0.6, "CheckOverlapRemoval": true, "RadiusOverlap": 1)"),
                                         Shaking(R"("Scale": 3, "Delay": 0.1, "LifeTime": 0.3)"),
                                         Releasing(Typed("SubProjectileHitBehaviourData", R"("Count": 3)"), spark)})
        Arm({{"Direction", AtNearest("ForwardData")}, {"Modifiers", modifiers}, {"Durability", Lasting(Hits(1))}});
    Arm({{"Direction", AtNearest("ArcData")}, {"Durability", Lasting(Seconds(0.3f))}}, "Grenade");
    Arm({{"Direction", Typed("OrbitData", R"("Step": 9, "Radius": 3)")}, {"Durability", Lasting(Seconds(0.3f))}});
    const auto volleys = [&](int count) {
        while (count-- > 0) {
            for (Gun& gun : _guns) gun.Fire();
            _world.RunSteps(25);
        }
    };

    volleys(30);
    const float health = dummy.Health();
    const long before = AllocationsSoFar();
    volleys(10);
    EXPECT_EQ(AllocationsSoFar() - before, 0);
    EXPECT_LT(dummy.Health(), health);
}

}  // namespace
}  // namespace Veskar::Mirel::Game
