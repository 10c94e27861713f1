#include "engine/render/ParticleSystem.h"
#include "game/combat/damage/Knockback.h"
#include "game/combat/drops/CollectableController.h"
#include "game/combat/weapons/data/BonusDropData.h"
#include "game/combat/weapons/modifiers/AreaOfEffectModifier.h"
#include "game/common/variables/Variables.h"
#include "tests/game/combat/weapons/projectile/ShotWorld.h"

namespace Veskar::Mirel::Game {
namespace {

using Modifiers = ShotWorld;

TEST_F(Modifiers, AreasBurnTheirTimeAndServeAgainAsNew) {
    auto &struck = AddDummy({0, 0, 3}), &near = AddDummy({1.5f, 0, 2}), &far = AddDummy({2.5f, 0, 2});
    Gun& gun = Arm({{"Modifiers", Burning(R"("Duration": 1)")}, {"Durability", Lasting(Hits(1))}});
    float reported = 0;
    std::vector<float> rates;
    for (int flight = 0; flight < 2; ++flight) {
        Projectile& shot = gun.Fire();
        if (flight == 0)
            shot.OnSpawnDamageDealer.Subscribe([&](DamageDealer& area) {
                area.OnDamageEffective.Subscribe([&](float damage) { reported += damage; });
            });
        _world.Run(1);
        ASSERT_EQ(Copies("BurningGround").size(), 1u);
        EXPECT_EQ(Copies("BurningGround")[0]->GetTransform().Position().y, 0.05f);
        rates.push_back(Copies("BurningGround")[0]->GetComponent<ParticleSystem>()->Rate);
        _world.Run(0.4);
        EXPECT_TRUE(Copies("BurningGround").empty());
    }
    EXPECT_EQ(std::tuple(struck.Health(), near.Health(), far.Health()), std::tuple(76, 96, 100));
    EXPECT_EQ(reported, 8);
    EXPECT_EQ(rates[0], rates[1]);
    EXPECT_EQ(Copies("BurningGround", Include::Inactive).size(), 1u);

    As<Weapons::Data::AreaOfEffectModifierData>(gun.Data.Modifiers[0])->Size = 3;
    gun.Fire();
    _world.Run(1.4);
    EXPECT_EQ(far.Health(), 98) << "a spare of the old size must not serve";
}

TEST_F(Modifiers, AnAreaFitsItsParticlesToItsSizeAndDuration) {
    Assets::AddFile("Embers.json", R"({ "Name": "Embers", "Components": [
        { "$type": "ParticleSystem", "Rate": 10, "StartSize": [1, 2], "Bursts": [{ "Count": 2 }] },
        { "$type": "TransformProjectileSizeScaler", "ParticleScale": [
            { "ParticleSystem": "@.", "ScaleStartSize": true, "StartSizeLimiter": 0.5, "ScaleEmission": true }] },
        { "$type": "ParticleProjectileDurationScaler", "DurationScale": [
            { "ParticleSystem": "@.", "DurationMultiplier": 0.5, "ScaleLifetime": true }] }] })");
    Weapons::Data::AreaOfEffectModifierData data{.PrefabPath = "Embers", .Size = 2, .Duration = 6};
    General::AreaOfEffectModifier(data).DoEffect({});

    const auto& embers = *Copies("Embers").at(0)->GetComponent<ParticleSystem>();
    EXPECT_EQ(std::tuple(embers.Rate, embers.StartSize.Max, embers.Bursts[0].Count.Max), std::tuple(20, 4, 6));
    EXPECT_EQ(std::pair(embers.Lifetime.Max, embers.Duration), std::pair(3.f, 1.f));
    _world.Run(6.1);
    EXPECT_TRUE(Copies("Embers", Include::Inactive).empty()) << "nobody is left who could use it again";
}

TEST_F(Modifiers, OfTwoAreasTheNewerStaysEvenWhenItIsARecycledOne) {
    AddDummy({0, 0, 3}, 1000);
    Gun& gun = Arm({{"Modifiers", Burning(R"("Duration": 9, "CheckOverlapRemoval": true, "RadiusOverlap": 1)")},
                    {"Durability", Lasting(Hits(1))}});
    for (float x : {0.f, 0.1f, 0.2f, 0.3f}) {
        _marksman.SetPosition({x, 0, 0});
        gun.Fire();
        _world.Run(0.5);
        ASSERT_EQ(Copies("BurningGround").size(), 1u);
        EXPECT_EQ(Copies("BurningGround")[0]->GetTransform().Position().x, x);
    }
    EXPECT_EQ(Copies("BurningGround", Include::Inactive).size(), 2u);
}

TEST_F(Modifiers, AShockWaveGrowsByEqualStepsAndHurtsEachOnce) {
    AddDummy({0, 0, 0.8f});
    auto &near = AddDummy({1.7f, 0, 0.2f}), &far = AddDummy({2.6f, 0, 0.2f});
    Gun& gun =
        Arm({{"Modifiers", Shaking(R"("Scale": 2, "Delay": 0.5, "LifeTime": 1.1)")}, {"Durability", Lasting(Hits(1))}});
    for (float health : {90, 80}) {
        gun.Fire();
        _world.RunSteps(1);
        for (float size : {2, 3}) {
            _world.RunSteps(25);
            ASSERT_EQ(Copies("ShockWave").size(), 1u);
            EXPECT_NEAR(Copies("ShockWave")[0]->GetTransform().LocalScale().x, size, 0.001f);
        }
        _world.RunSteps(7);
        EXPECT_TRUE(Copies("ShockWave").empty());
        EXPECT_EQ(std::pair(near.Health(), far.Health()), std::pair(health, 100.f));
    }
}

TEST_F(Modifiers, AShockWaveGoesTheWayOfItsShot) {
    AddDummy({0, 0, -0.8f});
    _marksman.SetForward(Vector3::Back());
    const std::string wave =
        R"("Scale": 1, "LifeTime": 1, "MoveSpeed": 0.1, "Offset": [1, 0, 1], "PreserveProjectilePath": true)";
    Arm({{"Modifiers", Shaking(wave)}, {"Durability", Lasting(Hits(1))}}).Fire();
    _world.RunSteps(11);
    EXPECT_TRUE(IsAt(*Copies("ShockWave").at(0)->GetComponent<Body>(), {1, 0, -2.2f}));
}

TEST_F(Modifiers, TheEdgesOfTheViewTurnAShotBack) {
    struct Case {
        Vector3 From, Heading, At, Rebound;
    };
    const Case cases[] = {
        {{12, 0, 0}, {0.6f, 0, 0.8f}, {9.8f, 0, 0.16f}, {-0.6f, 0, 0.8f}},
        {{0, 0, -5.7f}, {0.6f, 0, -0.8f}, {0.12f, 0, -5.86f}, {0.6f, 0, 0.8f}},
        {{0, 0, 5.7f}, {0, 0, 1}, {0, 0, 5.9f}, {-0.6f, 0, -0.8f}},          // head-on, and so nudged
        {{12, 0, 0}, {-0.6f, 0, 0.8f}, {9.8f, 0, 0.16f}, {-0.6f, 0, 0.8f}},  // overtaken by the edge
        {{0, 0, 0}, {0, 0, 1}, {0, 0, 0.2f}, {0, 0, 1}},
    };
    Gun& gun =
        Arm({{"Modifiers", Modifier("EdgeBounceModifierData", R"("XBounceModifier": 0.6, "ZBounceModifier": 0.2)")}});
    for (const Case& it : cases) {
        _marksman.SetPosition(it.From);
        _marksman.SetForward(it.Heading);
        Projectile& shot = gun.Fire();
        _world.RunSteps(1);
        EXPECT_TRUE(IsAt(shot, it.At));
        EXPECT_GT(Dot(shot.GetTransform().Forward(), it.Rebound), 0.999f);
    }
}

TEST_F(Modifiers, KnockbackReachesWhomTheShotTouches) {
    SceneObject& dummy = AddDummy({0, 0, 0.8f}).GetObject();
    const Body& body = dummy.AddComponent<Body>();
    dummy.AddComponent<KnockbackReceiver>().Initialise(2);
    Arm({{"Modifiers", Modifier("KnockbackModifierData", R"("Force": 3, "Layer": "Enemy")")},
         {"Durability", Lasting(Hits(1))}})
        .Fire();
    _world.RunSteps(1);
    EXPECT_EQ(body.Velocity(), (Vector3{0, 0, -6}));
}

TEST_F(Modifiers, BonusDropsFallForListedEnemiesWhenTheConditionsHold) {
    struct Breed : Component, Weapons::Data::IBonusDropSource {
        const Asset* BonusDropKey() const override { return Key; }
        const Asset* Key = nullptr;
    };
    Assets::AddFile("Crab.json", Typed("DamageCategory"));
    Gun& gun = Arm({{"Durability", Lasting(Hits(1))}, {"Modifiers", Modifier("BonusDropModifierData", R"(
        "MinDistance": 1, "MaxDistance": 2, "Conditions": [{ "$type": "MinPlayerLevelCondition", "MinLevel": 3 }],
        "Drops": [{ "EnemyData": "@Crab", "Drops": [{ "Chance": 1, "Count": 3 }] }])")}});
    const auto kill = [&](const Asset* breed, unsigned level) {
        Assets::Load<Variables::UIntVariable>(Variables::PlayerLevelPath)->Set(level);
        SceneObject& victim = AddDummy({0, 0, 3}, 1).GetObject();
        victim.AddComponent<Breed>().Key = breed;
        gun.Fire();
        _world.Run(0.5);
        victim.Destroy();
        return _drops.Places.size();
    };

    EXPECT_EQ(kill(Assets::LoadAny("Crab"), 2), 0u);
    EXPECT_EQ(kill(&gun.Data, 3), 0u);
    EXPECT_EQ(kill(Assets::LoadAny("Crab"), 3), 3u);
    for (Vector3 place : _drops.Places) EXPECT_NEAR(Distance(place, {0, 0.5f, 3}), 1.5f, 0.5f);
}

TEST_F(Modifiers, ACarrierReleasesAsItsBehaviourSaysInEveryFlight) {
    for (float z : {3, 6}) AddDummy({0, 0, z});
    const std::pair<std::string, std::size_t> cases[] = {
        {Typed("SubProjectileSingleBehaviourData", R"("Count": 3, "Delay": 0.5)"), 3},
        {Typed("SubProjectileSingleBehaviourData", R"("Count": 1, "Delay": 1.1)"), 1},  // in the step that ends it
        {Typed("SubProjectileLoopBehaviourData", R"("Count": 2, "Delay": 0.3)"), 6},
        {Typed("SubProjectileHitBehaviourData", R"("Count": 2)"), 4},
        {Typed("SubProjectileDeathBehaviourData", R"("Count": 5)"), 5},
    };
    for (const auto& [behaviour, count] : cases) {
        Gun& gun = Arm({{"Modifiers", Releasing(behaviour)}, {"Durability", Lasting(Seconds(1.09f))}});
        for (int flight = 0; flight < 2; ++flight) {
            for (SceneObject* dummy : Copies("Dummy")) dummy->GetComponent<DamageReceiver>()->SetMaxHealth(1);
            gun.Fire();
            _world.Run(2);
            EXPECT_EQ(Copies("Spark").size(), count) << behaviour;
            for (SceneObject* spark : Copies("Spark")) spark->GetComponent<Projectile>()->Dispose();
        }
    }
}

TEST_F(Modifiers, SparksSpareTheEnemyTheySprangFromForThatFlightOnly) {
    auto &struck = AddDummy({0, 0, 3}), &next = AddDummy({4, 0, 2.4f});
    const Members spark = {{"Direction", AtNearest("ForwardData")}, {"Durability", Lasting(Hits(1))}};
    Gun& gun = Arm({{"Modifiers", Releasing(Typed("SubProjectileHitBehaviourData", R"("Count": 2)"), spark)},
                    {"Durability", Lasting(Hits(1))}});
    gun.Fire();
    _world.Run(1);
    EXPECT_EQ(std::pair(struck.Health(), next.Health()), std::pair(90.f, 80.f));

    _marksman.SetPosition({4, 0, 0});
    gun.Fire();
    _world.Run(1);
    EXPECT_EQ(std::pair(struck.Health(), next.Health()), std::pair(70.f, 70.f));
}

TEST_F(Modifiers, AShotSweepsAwayThePickUpsItCrossesWhileItsTimeLasts) {
    const auto addPickUp = [&](Vector3 position) -> CollectableController& {
        auto& pickUp = _world.Add<CollectableController>("Pearl");
        pickUp.GetTransform().SetPosition(position);
        pickUp.GetObject().AddComponent<SphereCollider>().SetTrigger(true);
        return pickUp;
    };
    auto &crossed = addPickUp({0, 0, 2}), &beside = addPickUp({3, 0, 2}), &tooLate = addPickUp({0, 0, 9});
    Gun& gun = Arm({{"Durability", Lasting(Seconds(1.2f))},
                    {"Modifiers", Modifier("CollectablesStayDestroyModifierData",
                                           R"("Probability": 1, "Delay": 0.4, "Duration": 0.5)")}});

    for (int flight = 0; flight < 2; ++flight) {
        crossed.Acquire();
        gun.Fire();
        _world.Run(0.3);
        EXPECT_FALSE(crossed.IsFree());
        _world.Run(1.2);
        EXPECT_TRUE(crossed.IsFree());
    }
    EXPECT_FALSE(beside.IsFree() || tooLate.IsFree());
}

}  // namespace
}  // namespace Veskar::Mirel::Game
