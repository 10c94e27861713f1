#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "engine/base/Errors.h"
#include "engine/physics/Collider.h"
#include "engine/render/Display.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Copy.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Label.h"
#include "game/combat/damage/Knockback.h"
#include "game/combat/drops/DropData.h"
#include "game/combat/drops/DroppableController.h"
#include "game/combat/enemies/EnemyDestroyIgnoreObserverProvider.h"
#include "game/combat/enemies/EnemyView.h"
#include "game/combat/weapons/projectile/Projectile.h"
#include "game/common/actors/Unit.h"
#include "player/audio/AudioData.h"
#include "tests/game/combat/enemies/EnemyField.h"
#include "tests/support/game/SilentAudio.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

const std::string k_standing = R"("MoverData": { "$type": "StaticMoverData" }, )";
const std::string k_harmless = k_standing + R"("DamageData": { "$type": "StaticDamageData" })";

TEST(Enemy, DiesOnceAndComesBackWhole) {
    EnemyField field;
    EnemyData& data = field.Define(k_harmless + R"(, "Tag": "EliteEnemy")");
    auto& units = *Assets::Load<UnitsContainerData>(UnitsContainerData::ResourcePath);
    Enemy& enemy = field.Spawn(data, {3, 0, 0});
    EXPECT_EQ(std::tuple(field.Registry.Count(), field.Targets.Count(), units.Count()), std::tuple(1, 2, 1));

    field.Hit(enemy, 4);
    EXPECT_FALSE(enemy.IsFree());
    field.Hit(enemy, 6);
    EXPECT_TRUE(enemy.IsFree());
    EXPECT_EQ(std::tuple(field.Registry.Count(), field.Targets.Count(), units.Count()), std::tuple(0, 1, 0));
    EXPECT_EQ(field.EliteDeaths, 1);

    data.Health = 25;
    ASSERT_EQ(&field.Spawn(data, {-7, 0, 2}), &enemy);
    EXPECT_EQ(enemy.GetDamageReceiver().Health(), 25);
    EXPECT_EQ(enemy.Position(), Vector3(-7, 0, 2));
    EXPECT_EQ(enemy.GetComponent<Target>()->GetPosition(), Vector3(-7, 0, 2));
    EXPECT_EQ(field.Spawns, 2);
}

TEST(Enemy, IsHeardAndSeenToDie) {
    EnemyField field;
    SilentAudio audio;
    EnemyData& data = field.Shipped("Runner");
    data.HasDeathVoiceLineSfx = true;
    data.DeathVoiceLineSfx = Assets::Load<Framework::Audio::AudioData>("Audio/Warning");
    Enemy& enemy = *EnemyBuilder({field.Pools, field, &audio}).Build(data);
    enemy.Translate({4, 0, 2});

    field.Hit(enemy, 100);
    EXPECT_EQ(audio.Heard, (std::vector<std::string>{"Hit", "Death", "Warning"}));
    EXPECT_EQ(Ref(Scenes::FindObject("EnemyHit"))->GetTransform().Position(), Vector3(4, 0, 2));
    EXPECT_EQ(Ref(Scenes::FindObject("CrabDeath"))->GetTransform().Position(), Vector3(4, 0.1f, 2));
}

TEST(Enemy, ABossWaitsHiddenAndCanBeHitInItsNextLife) {
    EnemyField field;
    EnemyData& data = field.Define(k_harmless);
    Enemy& boss = *field.Spawner.Spawn(data, nullptr, {}, data.Layer, false, field.Targets);
    EXPECT_FALSE(boss.GetObject().IsActive());
    EXPECT_EQ(std::tuple(field.Registry.Count(), field.Targets.Count(), field.Spawns), std::tuple(0, 1, 0));

    boss.GetComponent<Collider>()->SetEnabled(false);
    boss.Return();
    EXPECT_TRUE(field.Spawn(data, {}).GetComponent<Collider>()->IsInPlay());
}

TEST(Enemy, ItsVolleyComesInEachLifeAndWhatHangsOnItEndsWithEach) {
    const std::string circling = R"("Direction": { "$type": "OrbitData", "Step": 90, "Radius": 2 })";
    const std::string riding = R"("Direction": { "$type": "StationaryData" }, "Hierarchy": { "IsChild": true })";
    for (const std::string& way : {circling, riding}) {
        EnemyField field;
        Assets::AddFile("Thorns.json", R"({ "$type": "WeaponData", "Name": "Thorns", "TargetLayer": "Player",
            "Resources": { "ProjectileModelPath": "Prefabs/Shots/EnemyShot" }, "MoveType": { "$type": "TransformData" },
            "Behaviour": { "$type": "InstantData", "Capacity": 2 }, "Spawn": { "$type": "DefaultSpawnData" },
            "Damage": { "$type": "StaticDamageData", "Interaction": { "$type": "ColliderInteractionData" } },
            "Durability": { "Durability": [{ "$type": "IndestructibleData" }] }, )" +
                                           way + " }");
        EnemyData& data = field.Define(
            k_standing + R"("DamageData": { "$type": "RangeDamageData", "Weapons": [{ "WeaponData": "@Thorns" }] })");
        const auto countShotsOf = [&](const Enemy& enemy) {
            int shots = 0;
            for (SceneObject* root : Scenes::Roots())
                root->ForEachComponentInChildren<Projectile>(Include::Active, [&](const Projectile& shot) {
                    if (!shot.IsInPlay()) return;
                    ++shots;
                    EXPECT_LT(Distance(shot.GetTransform().Position(), enemy.Position()), 2.1f) << way;
                });
            return shots;
        };
        for (const float place : {3.f, 13.f, 23.f}) {
            Enemy& enemy = field.Spawn(data, {place, 0, 0});
            field.RunSteps(3);
            EXPECT_EQ(countShotsOf(enemy), 2) << way;
            field.Hit(enemy, 100);
        }

        Enemy& hatchling = field.Spawn(data, {3, 0, 0});
        hatchling.Rise();
        field.Run(0.5);
        EXPECT_EQ(countShotsOf(hatchling), 0);
        field.Run(0.2);
        EXPECT_EQ(countShotsOf(hatchling), 2);
    }
}

TEST(Enemy, IsOnlySeenUntilItHasRisen) {
    for (const std::string name : {"Runner", "Thorn", "Shooter"}) {
        EnemyField field;
        EnemyData& data = field.Shipped(name);
        const auto isWhole = [&](const Enemy& enemy) {
            return enemy.GetComponent<Collider>()->IsInPlay() && field.Targets.Count() == 2 &&
                   enemy.GetTransform().LocalScale() == Vector3::One();
        };
        Enemy& enemy = field.Spawn(data, {0.5f, 0, 0});
        enemy.Rise();
        field.Run(0.5);
        EXPECT_EQ(field.HeroDamage(), 0) << name;
        EXPECT_EQ(enemy.Position(), Vector3(0.5f, 0, 0));
        EXPECT_EQ(field.Targets.Count(), 1) << "nobody aims at it";
        field.Run(4);
        EXPECT_GT(field.HeroDamage(), 0) << name;
        EXPECT_TRUE(isWhole(enemy));

        enemy.Cull();
        field.Spawn(data, {5, 0, 0}).Rise();
        enemy.Cull();
        EXPECT_TRUE(isWhole(field.Spawn(data, {5, 0, 0}))) << "it was culled before it stood";
    }
}

TEST(Enemy, RisesToTheSizeOfItsTemplate) {
    EnemyField field;
    Assets::AddFile("Giant.json", R"({ "Name": "Giant", "Scale": 3, "Components": [{ "$type": "EnemyView" }] })");
    EnemyData& data = field.Define(k_harmless + R"(, "ArtPath": "Giant")");
    for (int life = 0; life < 2; ++life) {
        Enemy& giant = field.Spawn(data, {5, 0, 0});
        giant.Rise();
        field.Run(0.1);
        EXPECT_LT(giant.GetTransform().LocalScale().y, 2);
        field.Run(0.6);
        EXPECT_EQ(giant.GetTransform().LocalScale(), Vector3(3, 3, 3));
        giant.Cull();
    }
}

TEST(Enemy, BrokenDataLeavesNobodyOnTheField) {
    EnemyField field;
    EnemyData& faceless = field.Define(k_harmless + R"(, "ArtPath": "Nowhere")");
    field.ExpectWarning(R"(unknown asset "Nowhere")");
    field.ExpectError("Error loading CharacterView from path: Nowhere");
    EXPECT_EQ(field.Builder.Build(faceless), nullptr);

    EnemyData& harmless = field.Define(k_harmless);
    harmless.DamageData.reset();
    EXPECT_THROW(field.Builder.Build(harmless), ArgumentOutOfRangeError);
    EnemyData& unmoving = field.Define(k_harmless);
    unmoving.MoverData.reset();
    EXPECT_THROW(field.Spawn(unmoving, {}), ArgumentOutOfRangeError);
    EXPECT_EQ(field.Targets.Count(), 1);
}

TEST(Enemy, HurtsByTouchAsItsDataSays) {
    const struct {
        std::string Damage;
        float Distance;
        float Expected;
    } cases[] = {
        {R"("$type": "StaticDamageData")", 0.8f, 3},
        {R"("$type": "StaticDamageData")", 2, 0},
        {R"("$type": "StaticDamageData", "ColliderType": "Sphere", "Radius": 1.8)", 2, 3},
        {R"("$type": "StaticDamageData", "ColliderType": "Box", "Size": [1, 1, 1], "Center": [-2, 0, 0])", 2, 3},
        {R"("$type": "StaticOverTimeDamageData", "Delay": 0.5)", 0.8f, 12},
        {R"("$type": "StaticOverTimeDamageData", "Delay": 0.5, "IsDamageAppliedOnInitialContact": true)", 0.8f, 15},
    };
    for (const auto& [damage, distance, expected] : cases) {
        EnemyField field;
        EnemyData& data = field.Define(k_standing + R"("DamageData": { )" + damage +
                                       R"(, "Damage": { "$type": "Stat", "DefaultValue": 3 }, "Layer": "Player" })");
        Enemy& enemy = field.Spawn(data, {distance, 0, 0});
        field.Run(2.2);
        EXPECT_EQ(field.HeroDamage(), expected) << damage;

        field.Hit(enemy, 10);
        field.Spawn(data, {9, 0, 0});
        field.Run(2);
        EXPECT_EQ(field.HeroDamage(), expected) << "from its next life: " << damage;
    }
}

TEST(Enemy, KeepsTheBeatOfItsClawsWhileNobodyIsNear) {
    EnemyField field;
    EnemyData& data = field.Define(k_standing + R"("DamageData": { "$type": "StaticOverTimeDamageData", "Delay": 0.5,
        "Damage": { "$type": "Stat", "DefaultValue": 3 }, "Layer": "Player" })");
    Enemy& enemy = field.Spawn(data, {9, 0, 0});
    field.RunSteps(65);
    enemy.Translate({0.8f, 0, 0});
    field.RunSteps(9);
    EXPECT_EQ(field.HeroDamage(), 0);
    field.RunSteps();
    EXPECT_EQ(field.HeroDamage(), 3);
}

TEST(Enemy, TakesMoreOfWhatItIsVulnerableToAndIsThrownBack) {
    EnemyField field;
    EnemyData& data =
        field.Define(k_harmless + R"(, "Modifiers": [{ "$type": "KnockbackModifierData", "Multiplier": 2 }])");
    auto& fire = Assets::Make<DamageCategory>();
    data.Vulnerability[&fire] = 3;
    Enemy& enemy = field.Spawn(data, {5, 0, 0});

    EXPECT_EQ(enemy.GetDamageReceiver().Receive(2, &fire, {}).Damage, 6);
    enemy.GetComponent<KnockbackReceiver>()->Knock(4);
    EXPECT_EQ(enemy.GetBody().Velocity(), Vector3(0, 0, -8));
}

TEST(Enemy, AnEliteLeavesAStrikeThatCanBeWalkedOutOf) {
    EnemyField field;
    field.Hit(field.Spawn(field.Shipped("Elite"), {2, 0, 0}), 1000);
    field.Run(0.8);
    EXPECT_EQ(field.HeroDamage(), 0);
    field.Run(3);
    EXPECT_EQ(field.HeroDamage(), 14);
}

TEST(Enemy, LeavesOneDropOnTheSpotAndSeveralAroundIt) {
    EnemyField field;
    auto& loot = Assets::Make<CollectData>();
    std::vector<Ref<Transform>> dropped;
    field.Items->For<DropData>([&](DropData&) {
        auto& drop = SceneObject::Create("Drop").AddComponent<DroppableController>();
        dropped.push_back(drop.GetTransform());
        return &drop;
    });
    field.AddPool(&loot);
    EnemyData& data = field.Define(k_harmless);
    std::vector<StaticDrop> drops(3);
    for (StaticDrop& drop : drops) drop.Drop = &loot;
    drops[0].Chance = 1;

    field.Hit(field.Spawn(data, {5, 0, 5}, &drops), 10);
    ASSERT_EQ(dropped.size(), 1u);
    EXPECT_EQ(dropped[0]->Position(), Vector3(5, 0, 5));

    std::vector<StaticDrop> hoard(3);
    for (int index = 0; StaticDrop & drop : hoard) {
        drop.Drop = &loot;
        drop.Chance = 1;
        drop.Category = std::to_string(index++);
    }
    field.Spawn(data, {}, &hoard).Cull();
    field.Hit(field.Spawn(data, {-5, 0, 5}, &hoard), 10);
    ASSERT_EQ(dropped.size(), 4u);
    for (int index = 1; index < 4; ++index) {
        EXPECT_FLOAT_EQ(Distance(dropped[index]->Position(), {-5, 0, 5}), 3);
        EXPECT_NE(dropped[index]->Position(), dropped[index % 3 + 1]->Position());
    }

    field.Surroundings = Walls({{}, {6, 0, 0}});
    field.Hit(field.Spawn(data, {5.8f, 0, 5}, &drops), 10);
    ASSERT_EQ(dropped.size(), 5u);
    EXPECT_EQ(dropped[4]->Position(), Vector3(5, 0, 5)) << "it would seem lost on the wall";
}

EnemyData& DefineAnimated(EnemyField& field) {
    Assets::AddFile("Animated.json", R"({ "Name": "Animated",
        "Components": [ { "$type": "EnemyView", "SpriteRenderer": "@./Sprite", "Animator": "@." },
                        { "$type": "Animator", "UsesUnscaledTime": true } ],
        "Children": [ { "Name": "Sprite", "Components": [ { "$type": "SpriteRenderer" } ] } ] })");
    return field.Define(k_harmless + R"(, "ArtPath": "Animated")");
}

TEST(EnemyView, FlipsItsSpriteForAPictureButNotForAWaver) {
    EnemyField field;
    Enemy& enemy = field.Spawn(DefineAnimated(field), {});
    const auto& sprite = *enemy.GetObject().GetComponentInChildren<SpriteRenderer>();
    for (const auto& [yaw, isFlipped] : {std::pair{179.f, false}, {180.5f, false}, {182.f, true}, {90.f, false}}) {
        enemy.GetTransform().SetRotation(Quaternion::Euler(0, yaw, 0));
        Display::OnWillDraw().Raise();
        EXPECT_EQ(sprite.FlipX, isFlipped) << yaw;
        EXPECT_EQ(sprite.GetTransform().Rotation(), Quaternion::Identity());
    }
}

TEST(EnemyView, HoldsAnUnscaledAnimatorOnlyWhileAScreenPauses) {
    using Services::PauseReason;
    EnemyField field;
    EnemyData& data = DefineAnimated(field);
    Enemy& enemy = field.Spawn(data, {});
    const Animator& animator = *enemy.View().GetAnimator();

    field.TimeScale.AddPauseReason(PauseReason::SceneTransition);
    EXPECT_TRUE(animator.IsEnabled());
    field.TimeScale.AddPauseReason(PauseReason::UI);
    EXPECT_FALSE(animator.IsEnabled());

    enemy.Cull();
    field.TimeScale.RemovePauseReason(PauseReason::UI);
    field.Spawn(data, {});
    EXPECT_TRUE(animator.IsEnabled());
}

TEST(KillCounterDisplay, CountsTheKilledAndNotTheCulled) {
    EnemyField field;
    Assets::AddFile("Counter.json", R"({ "Name": "Counter", "Components": [ { "$type": "Label" },
        { "$type": "KillCounterDisplay", "EnemiesContainerData": "@Variables/EnemiesContainer", "CounterText": "@." }
    ] })");
    const Label& label = Instantiate(*Assets::Load<Label>("Counter"));
    EnemyData& data = field.Define(k_harmless);
    EXPECT_EQ(label.Text(), "0");

    for (int kill = 0; kill < 3; ++kill) field.Hit(field.Spawn(data, {}), 10);
    field.Spawn(data, {}).Cull();
    EXPECT_EQ(label.Text(), "3");
    EXPECT_TRUE(field.Registry.FindInPlay().empty());
}

TEST(ShippedEnemies, EachHurtsAHeroWhoStandsByAndDies) {
    for (const std::string name : {"Runner", "Heavy", "Elite", "Flock", "Thorn", "Spitter", "Shooter", "HermitKing"}) {
        EnemyField field;
        Enemy& enemy = field.Spawn(field.Shipped(name), {name == "Thorn" ? 0.9f : 7, 0, 0});
        field.Run(8);
        EXPECT_GT(field.HeroDamage(), 0) << name;
        EXPECT_EQ(enemy.GetObject().GetComponents<Collider>().size(), 1u) << name;

        field.Hit(enemy, 10000);
        field.Run(1);
        EXPECT_TRUE(enemy.IsFree()) << name;
    }
}

TEST(EnemyDestroyIgnoreObserverProvider, NamesTheViewBeforeTheDrops) {
    EnemyField field;
    const Enemy& crab = field.Spawn(field.Shipped("Runner"), {0, 0, 9});
    const auto ignored = [&](bool effects, bool drops) {
        return EnemyDestroyIgnoreObserverProvider(crab, effects, drops).ObserversToIgnore();
    };

    EXPECT_THAT(ignored(true, true), testing::ElementsAre(&crab.View(), &crab.DropController()));
    EXPECT_THAT(ignored(false, true), testing::ElementsAre(&crab.DropController()));
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Enemies
