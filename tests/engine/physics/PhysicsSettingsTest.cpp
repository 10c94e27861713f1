/*
 * Checks that layer rules take hold, both those present when a world starts and those applied
 * later, and that a body described in JSON behaves as written. Meet turns layer names into the
 * layers that Physics is asked about.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsSettings.h"
#include "tests/engine/physics/Playground.h"

namespace Orvane {
namespace {

bool Meet(std::string_view layer, std::string_view other) {
    return Physics::LayersMeet(Layers::Find(layer), Layers::Find(other));
}

TEST(PhysicsSettings, ThoseThatShipHoldFromTheStartOfAWorld) {
    TestWorld world;
    EXPECT_FALSE(Meet("FlockEnemy", "Enemy"));
    EXPECT_TRUE(Meet("Player", "Enemy"));
}

TEST(PhysicsSettings, ReplaceTheEarlierOnesAndWarnOfAnUnknownLayer) {
    TestWorld world;
    PhysicsSettings settings;
    settings.Layers = {"Default", "Fish", "Fowl"};
    // The misspelt name comes first, so the test also shows that it costs only a warning and the
    // valid name after it still counts.
    settings.NeverMeet = {{"Fish", {"Fwol", "Fowl"}}};
    world.ExpectWarning("Fwol");
    settings.Apply();
    // Asked in the opposite order to the setting, as the rule holds both ways.
    EXPECT_FALSE(Meet("Fowl", "Fish"));
    EXPECT_TRUE(Meet("Fowl", "Fowl"));
}

TEST(AuthoredBody, PlaysAsItsTemplateSaysWhileTheTemplateTakesNoPart) {
    Playground world;
    Assets::AddFile("Test/Crab.json", R"({ "Name": "Crab", "Layer": "Enemy", "Components": [
        { "$type": "CapsuleCollider", "IsTrigger": true, "Centre": [0, 1, 0], "Radius": 0.25, "Axis": "X" },
        { "$type": "Body", "Velocity": [1, 1, 0], "FrozenPosition": { "Y": true } } ] })");
    Assets::Load<Template>("Test/Crab")->Instantiate();
    // Fifty steps of 0.02 seconds make one second: x goes from 0 to 1, while the frozen y stays
    // and leaves the centre at height 1.
    world.RunSteps(50);

    const std::vector<Collider*> colliders = Physics::AllColliders();
    // The loaded template has a collider too, but only that of the instance may be listed.
    ASSERT_EQ(colliders.size(), 1u);
    EXPECT_TRUE(colliders[0]->IsTrigger());
    EXPECT_EQ(colliders[0]->WorldBounds(), (Bounds{{1, 1, 0}, {1, 0.25f, 0.25f}}));
}

}  // namespace
}  // namespace Orvane
