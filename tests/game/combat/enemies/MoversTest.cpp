#include <gtest/gtest.h>

#include "game/combat/enemies/data/EnemyPhaseData.h"
#include "tests/game/combat/enemies/EnemyField.h"

namespace Veskar::Mirel::Game::Enemies {
namespace {

EnemyData& DefineChaser(EnemyField& field, const std::string& members) {
    return field.Define(R"("DamageData": { "$type": "StaticDamageData" },
        "MoverData": { "$type": "FollowTargetMoverData", "TargetLayer": "Player", "MovementSpeed": 8, )" +
                        members + "}");
}

TEST(FollowTargetMover, ChoosesItsSpeedByTheDistance) {
    const struct {
        float Distance, Priority, Speed;
    } cases[] = {{15, 100, 8}, {15, 0.25f, 0.25f}, {15, 0, 0}, {9, 100, 2.5f}, {1.9f, 100, 0}};
    for (const auto& [distance, priority, speed] : cases) {
        EnemyField field;
        Enemy& enemy = field.Spawn(DefineChaser(field, "\"Priority\": " + std::to_string(priority)), {distance, 0, 0});
        field.RunSteps();
        EXPECT_EQ(enemy.GetBody().Velocity(), Vector3(-speed, 0, 0)) << distance << " m, " << priority;
    }
}

TEST(FollowTargetMover, WalksTheWayItFacedBeforeTurning) {
    EnemyField field;
    Enemy& enemy = field.Spawn(DefineChaser(field, R"("Priority": 100)"), {15, 0, 0});
    enemy.GetTransform().SetForward(Vector3::Forward());
    field.RunSteps();
    EXPECT_EQ(enemy.GetBody().Velocity(), Vector3(0, 0, 8));
    EXPECT_EQ(enemy.GetTransform().Forward(), Vector3::Left());
}

TEST(FollowTargetMover, GoesForTheClosestThatIsLeftAndThenCoasts) {
    EnemyField field;
    Target* near = field.AddPrey("Near", {0, 0, 40}).GetComponent<Target>();
    Enemy& enemy = field.Spawn(DefineChaser(field, R"("Priority": 100)"), {0, 0, 25});
    field.RunSteps(2);
    EXPECT_EQ(enemy.GetBody().Velocity(), Vector3(0, 0, 8));

    field.Targets.Remove(near);
    field.RunSteps(2);
    EXPECT_EQ(enemy.GetBody().Velocity(), Vector3(0, 0, -8));

    field.Targets.Remove(field.Hero->GetComponent<Target>());
    field.RunSteps(2);
    EXPECT_EQ(enemy.GetBody().Velocity(), Vector3(0, 0, -8));

    field.Targets.Add(near);
    field.Run(1.1);
    EXPECT_EQ(enemy.GetBody().Velocity(), Vector3(0, 0, 8));
}

TEST(SingleDirectionMover, IsForFlocksAlone) {
    EnemyField field;
    EnemyData& data = DefineChaser(field, R"("Priority": 100)");
    const GameplaySequencing::FlockEnemyPhaseData flock;
    const GameplaySequencing::IEnemyPhaseData other;
    Enemy& flyer = *field.Spawner.Spawn(data, &flock, nullptr, {15, 0, 0}, data.Layer, Vector3::Back());
    Enemy& chaser = *field.Spawner.Spawn(data, &other, nullptr, {-15, 0, 0}, data.Layer, Vector3::Back());
    field.RunSteps(5);
    EXPECT_EQ(flyer.GetBody().Velocity(), Vector3(0, 0, -8));
    EXPECT_EQ(flyer.GetTransform().Forward(), Vector3::Back());
    EXPECT_EQ(chaser.GetBody().Velocity(), Vector3(8, 0, 0));

    flyer.Reset();
    field.RunSteps();
    EXPECT_EQ(flyer.GetBody().Velocity(), Vector3::Zero());
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Enemies
