#include "engine/assets/Template.h"
#include "engine/physics/CapsuleMover.h"
#include "game/arena/squad/formation/SquadFormationController.h"
#include "game/arena/squad/movement/CharacterControllerCollisionDetector.h"
#include "game/arena/squad/movement/FollowTransformMover.h"
#include "game/combat/enemies/EnemyTrap.h"
#include "player/joystick/InputVariable.h"
#include "tests/game/arena/squad/SquadWorld.h"

namespace Veskar::Mirel::Game::Squads {
namespace {

/// A bare body at the origin that is stepped by hand, at 5 m a second.
struct TrooperMoves : SquadWorld {
    TrooperMoves() {
        Hero->GetCollider().SetEnabled(false);
        Begin();
    }

    /// How far one step takes him.
    Vector3 Step() {
        const Vector3 before = Body.GetTransform().Position();
        Mover.OnFixedUpdate(0.02f);
        return Body.GetTransform().Position() - before;
    }
    void Head(Vector3 goal) {
        Body.GetTransform().SetPosition({});
        Transform& target = SceneObject::Create("Goal").GetTransform();
        target.SetPosition(goal);
        Mover.SetTarget(&target);
    }

    FollowTransformMoverData Data{.SlowDownSpeedModifier = 0.5f,
                                  .MaxDistanceDelta = 2,
                                  .ShouldAvoidDamageZone = true,
                                  .EvadeDistanceFromEnemies = 2,
                                  .EvadeSpeed = 10};
    SceneObject& Body = Assets::Load<Template>("Prefabs/Squads/Trooper")->Instantiate();
    EnemyTrapsContainerData& Traps = *Assets::Load<EnemyTrapsContainerData>(EnemyTrapsContainerData::ResourcePath);
    FollowTransformMover Mover{Data,
                               *Body.GetComponent<CapsuleMover>(),
                               Body.GetTransform(),
                               5,
                               Combat->EnemiesContainer(),
                               Traps,
                               nullptr,
                               Body.GetComponent<CharacterControllerCollisionDetector>()};
};

TEST_F(TrooperMoves, SlowerNearHisTargetAndMeasuresEachAnew) {
    for (const auto& [distance, way] : {std::pair{2.f, 0.f}, {2.5f, 0.05f}, {10.f, 0.05f}, {10.1f, 0.1f}}) {
        Head({0, 3, distance});
        EXPECT_GT(Mover.TargetDistance(), 1e30f);
        EXPECT_EQ(Step(), Vector3(0, 0, way)) << distance;
        EXPECT_FLOAT_EQ(Mover.TargetDistance(), distance);
    }

    Data.MaxDistanceDelta = 0.5f;
    Head({0, 0, -20});
    for (const float way : {0.05f, 0.f, -0.05f, -0.1f, -0.1f}) EXPECT_EQ(Step(), Vector3(0, 0, way));
}

TEST_F(TrooperMoves, AwayFromWhatIsTooNearAndAsideFromWhatIsInHisWay) {
    const struct {
        Vector3 Enemy;
        bool IsCulled;
        Vector3 Way;
    } cases[] = {{{2, 0, 0}, false, {0, 0, 0.1f}},
                 {{1.9f, 0, 0}, false, {-0.2f, 0, 0}},
                 {{1.9f, 0, 0}, true, {0, 0, 0.1f}},
                 {{0, 0, 1.9f}, false, {0.2f, 0, 0}}};
    for (const auto& it : cases) {
        Enemy& enemy = *AddEnemy(it.Enemy).GetComponent<Enemy>();
        if (it.IsCulled) enemy.Cull();
        RunSteps();
        Head({0, 0, 20});
        EXPECT_LT(Distance(Step(), it.Way), 0.01f) << it.Enemy.x;
        enemy.Cull();
    }

    auto& trap = Add<Enemies::EnemyTrap>("Trap");
    trap.GetTransform().SetPosition({-1, 0, 0});
    Head({0, 0, 20});
    EXPECT_GT(Step().x, 0.19f);
}

TEST_F(TrooperMoves, AroundWhatHeKeepsRunningIntoButNotAwayAlongAWall) {
    SceneObject& wall = Place(R"({ "Layer": "Obstacle", "Position": [0, 0, 1],
                                   "Components": [{ "$type": "BoxCollider", "Size": [3, 4, 1] }] })");
    RunSteps();
    Head({0, 0, 20});
    for (int step = 0; step < 30; ++step) EXPECT_EQ(Step().x, 0);
    for (int step = 0; step < 500; ++step) Step();
    EXPECT_NEAR(Mover.TargetDistance(), 2, 0.1f);

    wall.GetComponent<BoxCollider>()->SetSize({300, 4, 1});
    RunSteps();
    Head({0, 0, 20});
    for (int step = 0; step < 2000; ++step) {
        Step();
        ASSERT_LT(std::abs(Body.GetTransform().Position().x), 4);
    }
}

using TheFormation = SquadWorld;

TEST_F(TheFormation, FollowsTheHeroAndTurnsToAHeadingThatHolds) {
    auto& stick = *Assets::Load<Core::Template::Joystick::InputVariable>("Variables/InputVariable");
    const auto steer = [&](Vector3 direction, float seconds) {
        stick.SetValue(direction);
        RunSeconds(seconds);
        stick.SetValue({});
        RunSeconds(3);
    };
    const TrooperController& burner = Land("Burner");
    MoveHero({5, 0, 0});
    steer({1, 0, 0}, 0.3f);
    EXPECT_LE(Distance(PlaceOf(burner), Vector3{6.8f, 0, 1.6f}), 0.3f);
    steer({1, 0.2f, 0}, 0.2f);
    EXPECT_LE(Distance(PlaceOf(burner), Vector3{6.6f, 0, -1.8f}), 0.3f);
}

TEST_F(TheFormation, DrawsCloserBesideAWall) {
    Begin();
    View->SetWalls(Walls({{}, {10, 1, 0}}));
    for (const float x : {0.f, 9.5f, 0.f}) {
        MoveHero({x, 0, 30});
        RunSteps(2);
        std::vector<float> places;
        for (const FormationSlot* slot : Scenes::FindComponents<FormationSlot>()) places.push_back(PlaceOf(*slot).x);
        EXPECT_EQ(std::ranges::max(places), std::min(x + 2.5f, 10.f));
        EXPECT_EQ(std::ranges::min(places), x - 2.5f);
    }
}

}  // namespace
}  // namespace Veskar::Mirel::Game::Squads
