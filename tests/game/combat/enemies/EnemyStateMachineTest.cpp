#include <gtest/gtest.h>

#include "engine/animation/Animator.h"
#include "game/combat/enemies/EnemyView.h"
#include "game/combat/enemies/fsm/EnemyStateMachine.h"
#include "game/combat/weapons/ActorWeaponsController.h"
#include "tests/game/combat/enemies/EnemyField.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

/// Rests for 2 s, then has 3.5 s with a weapon that fires once a second. Another is at work all the time.
EnemyData& DefineGunner(EnemyField& field, const std::string& afterAttack = "Rest") {
    for (const std::string name : {"Own", "Constant"}) {
        auto weapon = Assets::Copy(*Assets::Load<WeaponData>("Data/Weapons/EnemyShot"));
        As<Weapon::ContinuousData>(weapon->Behaviour)->FireRate = 1;
        Assets::Own(std::move(weapon), name);
    }
    return field.Define(R"("ArtPath": "Prefabs/Enemies/Shooter", "HasStateSequence": true, "States": [
        { "$type": "EnemyIdleStateData", "StateId": "Rest", "TriggerId": "Rest",
          "Transition": { "$type": "DurationTransitionData", "StateDuration": 2, "NextStateId": "Attack" } },
        { "$type": "EnemyRangeAttackStateData", "StateId": "Attack", "AnimationStateId": "Attack",
          "AnimationDuration": 2,
          "Weapons": [ { "WeaponData": "@Own", "IsPrimary": true }, { "WeaponData": "@Constant", "ForceActive": true } ],
          "Transition": { "$type": "DurationTransitionData", "StateDuration": 3.5, "NextStateId": ")" +
                        afterAttack + "\" } } ]");
}

std::vector<WeaponController*> WeaponsOf(const Enemy& enemy) {
    return enemy.GetObject().GetComponentsInChildren<WeaponController>();
}

/// Of the state's own weapon, and of the constant one.
std::pair<int, int> ShotsWithin(EnemyField& field, const Enemy& enemy, double seconds) {
    std::pair<int, int> shots;
    const Referable listener;
    for (WeaponController* weapon : WeaponsOf(enemy))
        weapon->OnFired.Subscribe(&listener,
                                  [count = weapon->IsPrimary() ? &shots.first : &shots.second] { ++*count; });
    field.Run(seconds);
    return shots;
}

TEST(EnemyStateMachine, TakesItsStatesInTurnAndWindsUpForEachShot) {
    EnemyField field;
    Enemy& enemy = field.Spawn(DefineGunner(field), {6, 0, 0});
    Animator& animator = *enemy.View().GetAnimator();
    field.Run(5.6);
    EXPECT_EQ(enemy.GetTransform().Forward(), Vector3::Left());

    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(enemy.StateMachine()->CurrentState()->StateId(), "Rest");
        const auto [own, constant] = ShotsWithin(field, enemy, 2);
        EXPECT_EQ(own, 0);
        EXPECT_GT(constant, 0);

        EXPECT_EQ(animator.StateName(), "Attack");
        EXPECT_FLOAT_EQ(animator.GetFloat("SpeedModifier"), 2);
        EXPECT_EQ(ShotsWithin(field, enemy, 3.2).first, 3);
        EXPECT_GT(animator.NormalisedTime(), 0.6f) << "it wound up for a shot that will not come";
        field.Run(0.32);
    }
}

TEST(EnemyStateMachine, HoldsItsFireWhileItStartsAtRest) {
    EnemyField field;
    const Enemy& enemy = field.Spawn(DefineGunner(field), {6, 0, 0});
    EXPECT_EQ(ShotsWithin(field, enemy, 1.9).first, 0);
}

TEST(EnemyStateMachine, BeginsEachLifeInItsFirstStateAndWindsUpAnew) {
    EnemyField field;
    EnemyData& data = DefineGunner(field);
    Enemy& enemy = field.Spawn(data, {6, 0, 0});
    field.Run(2.8);
    enemy.Return();
    ASSERT_EQ(&field.Spawn(data, {6, 0, 0}), &enemy);

    EXPECT_EQ(ShotsWithin(field, enemy, 2.9).first, 0);
    EXPECT_EQ(enemy.View().GetAnimator()->StateName(), "Attack");
    EXPECT_EQ(ShotsWithin(field, enemy, 0.2).first, 1);
}

TEST(EnemyStateMachine, ASpitterWalksIntoRangeButNotAsABoss) {
    EnemyField field;
    EnemyData& data = field.Shipped("Spitter");
    const Enemy& spitter = field.Spawn(data, {15, 0, 0});
    const Enemy& boss = *Ref(field.Spawner.Spawn(data, nullptr, {-15, 0, 0}, data.Layer, true, field.Targets));
    field.Run(8);
    EXPECT_NEAR(spitter.Position().Length(), 6, 0.5f);
    EXPECT_EQ(boss.Position(), Vector3(-15, 0, 0));
}

TEST(EnemyStateMachine, HasEachWeaponOnceInEveryLife) {
    EnemyField field;
    EnemyData& data = DefineGunner(field);
    Enemy& enemy = field.Spawn(data, {6, 0, 0});
    field.Hit(enemy, 10);
    field.Spawn(data, {6, 0, 0});
    EXPECT_EQ(WeaponsOf(enemy).size(), 2u);

    for (const bool isBoss : {true, false}) {
        enemy.StateMachine()->Dispose();
        enemy.StateMachine()->SetEnabled(false);
        EXPECT_TRUE(WeaponsOf(enemy).empty());
        enemy.Return();

        if (isBoss)
            field.Spawner.Spawn(data, nullptr, {6, 0, 0}, data.Layer, true, field.Targets)->StateMachine()->Start();
        else
            field.Spawn(data, {6, 0, 0});
        EXPECT_EQ(WeaponsOf(enemy).size(), 2u);
        field.Run(2.1);
        EXPECT_EQ(enemy.View().GetAnimator()->StateName(), "Attack");
        const auto [own, constant] = ShotsWithin(field, enemy, 3.2);
        EXPECT_EQ(own, 3);
        EXPECT_GE(constant, 3);
    }
}

TEST(EnemyStateMachine, ComplainsOfAnUnknownStateEachTimeItIsDue) {
    EnemyField field;
    field.ExpectWarning("\"Attack\" leads to no state \"Dance\"");
    field.Spawn(DefineGunner(field, "Dance"), {6, 0, 0});
    EnemyData& idle = field.Define(R"("MoverData": "StaticMoverData", "DamageData": "StaticDamageData")");
    idle.HasStateSequence = true;
    field.Spawn(idle, {-6, 0, 0});
    field.ExpectError("No state with name: Dance");
    field.Run(10);
    EXPECT_EQ(field.CountLogged("No state with name"), 2);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Enemies
