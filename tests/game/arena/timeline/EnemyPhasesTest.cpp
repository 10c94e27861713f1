/*
 * Plays enemy phases written as JSON and checks how many enemies there are and where they stand as
 * time passes. Only makes a sequence of a single phase, and tests that need walls put an arena
 * type in front of it. A different screen is set before Play, and the hero is often moved between
 * Play and the first step, because places are chosen when the phase spawns. Random places are
 * checked by limits that hold for all enemies, fixed ones by exact positions.
 */
#include "engine/render/Screen.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/ground/Slots.h"
#include "game/arena/timeline/phases/FlockLane.h"
#include "tests/support/arena/TestArena.h"

namespace Veskar::Mirel::Game::GameplaySequencing {
namespace {

// The type is the front part of the phase's class name. The result is one JSON member without a
// comma, so anything placed before it must bring its own.
std::string Only(const std::string& type, const std::string& members) {
    return R"("Sequence": [{ "Spawns": [{ "$type": ")" + type + R"(EnemyPhaseData", )" + members + "}] }]";
}

// A shape with a single member in the middle. It ends with a comma and so has to be followed by
// another member.
const std::string k_one = R"("Shape": { "$type": "CircleShapeData", "EnemiesDistribution": [0], "Spacing": 2 }, )";

TEST(RegularEnemyPhase, FillsUpToItsCapAndReplacesTheDeadUntilItsTimeIsOver) {
    TestArena arena;
    arena.Play(Only("Regular", R"("MaxAlive": 3, "Duration": 3)"));
    arena.RunSteps(1);
    EXPECT_EQ(arena.HordeSize(), 1);
    arena.RunSeconds(0.3f);
    EXPECT_EQ(arena.HordeSize(), 2);
    arena.RunSeconds(1);
    ASSERT_EQ(arena.HordeSize(), 3);
    // They must be born out of sight, beyond the edge of the camera.
    for (const Ref<Enemy>& enemy : arena.Horde()) EXPECT_FALSE(arena.View->CameraBounds().Contains(enemy->Position()));

    arena.Horde()[0]->GetDamageReceiver().Destroy();
    // The horde is asked again, and as it leaves out the dead, this is another enemy than the one
    // destroyed above.
    arena.Horde()[0]->Cull();
    arena.RunSeconds(1);
    ASSERT_EQ(arena.HordeSize(), 3) << "the culled count as gone too";

    // This passes the duration of 3 s, so the death that follows is no longer made good and two
    // remain.
    arena.RunSeconds(1);
    arena.Horde()[0]->GetDamageReceiver().Destroy();
    arena.RunSeconds(1);
    EXPECT_EQ(arena.HordeSize(), 2);
}

TEST(RegularEnemyPhase, KeepsUpItsMinimumOnlyAfterTheDelay) {
    TestArena arena;
    // With an interval of 100 s the usual spawning gives one enemy, so whatever comes beyond that
    // is due to the minimum.
    arena.Play(Only("Regular", R"("MaxAlive": 20, "MinAlive": 8, "DelayToMinAlive": 2, "SpawnInterval": 100)"));
    arena.RunSeconds(1.9f);
    EXPECT_EQ(arena.HordeSize(), 1);
    arena.RunSeconds(0.2f);
    ASSERT_EQ(arena.HordeSize(), 8);

    // Index 0 is a different living enemy each time. Five deaths leave 3 of 8, and a single step
    // has to fill the gap, since the delay counts from the start and not from the loss.
    for (int kill = 0; kill < 5; ++kill) arena.Horde()[0]->GetDamageReceiver().Destroy();
    arena.RunSteps(1);
    EXPECT_EQ(arena.HordeSize(), 8);
}

TEST(RegularEnemyPhase, NeverDrawsTheCentre) {
    for (const std::string zones : {R"(["Center", "Left"])", R"(["Center"])", "[]"}) {
        TestArena arena;
        // A minimum just below the cap brings all 30 enemies in the first step, which makes 30
        // draws of a side to look at.
        arena.Play(Only("Regular", R"("MaxAlive": 30, "MinAlive": 29, "HasOrigin": true,
                                      "Origin": { "OriginPoints": )" +
                                       zones + "}"));
        arena.RunSteps(1);
        ASSERT_EQ(arena.HordeSize(), 30);
        // With Left as the other choice everybody must stand on the left. With the centre alone,
        // or no side at all, they come from more than one side.
        const bool areAllLeft = std::ranges::all_of(arena.Horde(), [](auto& it) { return it->Position().x < -8; });
        EXPECT_EQ(areAllLeft, zones.ends_with("Left\"]")) << zones;
    }
}

TEST(RegularEnemyPhase, StaysWithinTheWallsOfItsArena) {
    for (const std::string type : {"Confined", "Vertical"}) {
        TestArena arena;
        arena.Play(R"("ArenaType": { "$type": ")" + type + R"(ArenaTypeData", "CullingLock": "X",
                       "EnemyPersistenceOffset": [30, 30], "EnvironmentBounds": [0, 0, 0, 9, 5, 60] }, )" +
                   Only("Regular", R"("MaxAlive": 40, "MinAlive": 39)"));
        arena.RunSteps(1);
        ASSERT_EQ(arena.HordeSize(), 40);
        // The bounds are given as a middle and half sizes, so 9 allows x from -9 to 9. The
        // hundredth is for rounding.
        for (const Ref<Enemy>& enemy : arena.Horde()) EXPECT_LE(std::abs(enemy->Position().x), 9.01f) << type;
    }
}

TEST(EnemyPhases, StragglersOfAStreamAreBroughtRoundAndThoseOfAGroupAreCulled) {
    TestArena arena;
    // The second item ends the phases at 0.5 s, so what happens to the stragglers later does not
    // depend on a phase that is still running.
    arena.Play(R"("Sequence": [
        { "Spawns": [{ "$type": "RegularEnemyPhaseData", "MaxAlive": 1 },
                     { "$type": "GroupEnemyPhaseData", )" +
               k_one + R"("Duration": 1, "SpawnInterval": 9 },
                     { "$type": "SingleEnemyPhaseData", "Offset": [0, 0, 3] }] },
        { "Timestamp": 0.5, "EndExistingPhases": true }])");
    arena.RunSeconds(1);
    // Kept as a copy in the order of the phases: stream, group, single. The references can then
    // still be asked after an enemy is gone.
    const auto horde = arena.Horde();
    ASSERT_EQ(horde.size(), 3u);

    arena.MoveHero({500, 0, 0});
    arena.RunSteps(1);
    EXPECT_NEAR(horde[0]->Position().x, 500, 30);
    // The reference turns false when the enemy is culled.
    EXPECT_FALSE(horde[1]);
    // A single enemy is neither moved nor culled, however far away the hero is.
    EXPECT_EQ(horde[2]->Position(), Vector3(0, 0, 3));
}

TEST(GroupEnemyPhase, AppearsBeyondTheWholeViewWithAllItsMembersAndWaitsThere) {
    // One tall and one wide screen, since the distance to the edge of the view differs between
    // them.
    for (const Vector2Int screen : {Vector2Int{1080, 2340}, {1280, 720}}) {
        for (const std::string side : {"Left", "Top", "BottomRight"}) {
            SCOPED_TRACE(Format("{0} of {1}", side, screen.x));
            TestArena arena;
            Screen::SetSize(screen);
            arena.Play(R"("ArenaType": { "$type": "ConfinedArenaTypeData", "EnvironmentBounds": [0, 0, 0, 90, 10, 60],
                                         "EnvironmentEdgeOffset": [9, 9] }, )" +
                       Only("Group", R"("Duration": 2.5, "SpawnInterval": 1, "HasOrigin": true,
                                        "Origin": { "OriginPoints": [")" +
                                         side + R"("] },
                                        "Shape": { "$type": "CircleShapeData", "EnemiesDistribution": [0, 5, 9],
                                                   "Spacing": 0.2 })"));
            arena.MoveHero({40, 0, -20});
            arena.RunSteps(1);
            // The view is built around the hero's new place, and the group must keep clear of it
            // as a whole and not just with its middle.
            const Bounds view = Bounds::FromSize({40, 0, -20}, arena.View->CameraSize());
            // The distribution 0, 5, 9 makes 1 + 5 + 9 members: the first entry still gives one in
            // the middle.
            ASSERT_EQ(arena.HordeSize(), 15);
            for (const Ref<Enemy>& enemy : arena.Horde()) EXPECT_FALSE(view.Contains(enemy->Position()));

            arena.RunSeconds(5);
            // Groups come at 0, 1 and 2 s, before the duration of 2.5 s is over: 3 * 15 = 45. All
            // of them are still there.
            EXPECT_EQ(arena.HordeSize(), 45);
        }
    }
}

TEST(GroupEnemyPhase, WhoeverWouldStandBeyondAWallComesOnTheOtherSide) {
    for (const std::string walls : {"Confined", "Vertical"}) {
        SCOPED_TRACE(walls);
        TestArena arena;
        arena.Play(R"("ArenaType": { "CullingLock": "X", "EnvironmentBounds": [0, 0, 0, 11, 10, 20], "$type": ")" +
                   walls + R"(ArenaTypeData" }, )" +
                   Only("Group", R"("Duration": 1, "SpawnInterval": 9, "HasOrigin": true,
                                    "Origin": { "OriginPoints": ["Center"] },
                                    "Shape": { "$type": "RingContourShapeData", "Count": 16, "Radius": 7 })"));
        // Close to the corner of the walls at x 11 and z 20, so that a ring of radius 7 reaches
        // over both.
        const Vector3 hero{9, 0, 19};
        arena.MoveHero(hero);
        arena.RunSteps(1);

        const auto horde = arena.Horde();
        ASSERT_EQ(horde.size(), 16u);
        for (const Ref<Enemy>& enemy : horde) {
            const Vector3 place = enemy->Position();
            EXPECT_LE(place.x, 11);
            // A vertical arena has no wall along z, so this limit holds for the confined one
            // alone.
            EXPECT_EQ(walls == "Confined" && place.z > 20, false);
            // Whoever is moved keeps his distance to the hero and is not pushed up against the
            // wall.
            EXPECT_NEAR(Distance(place, hero), 7, 0.01f);
            // Mirroring a member of a ring can put him exactly on another one. The one match
            // allowed is the enemy himself.
            EXPECT_EQ(std::ranges::count_if(horde, [&](auto& other) { return other->Position() == place; }), 1);
        }
    }
}

TEST(FlockEnemyPhase, ShowsItsLaneForASecondAndFliesAlongIt) {
    TestArena arena;
    arena.Play(Only("Flock", R"("EnemyIndex": 1, "Duration": 1, "SpawnInterval": 9, "OriginPoints": ["Top"],
                                "Shape": { "$type": "SquareShapeData", "EnemiesCount": 4, "Spacing": [3, 3] })"));
    arena.RunSeconds(0.9f);
    const Ref lane = Scenes::FindComponent<FlockLane>();
    ASSERT_TRUE(lane);
    // The columns fly at x 0 and 3, and the lines run half a metre outside them, at -0.5 and 3.5.
    // Coming from the top they fly towards negative z, so their left is positive x.
    EXPECT_NEAR(lane->GetObject().FindChild("Left")->GetTransform().Position().x, 3.5f, 0.01f);
    EXPECT_NEAR(lane->GetObject().FindChild("Right")->GetTransform().Position().x, -0.5f, 0.01f);

    // 1.1 s have passed, so the second for which the lane is shown is over.
    arena.RunSeconds(0.2f);
    EXPECT_FALSE(lane->GetObject().IsActive());
    arena.RunSeconds(5);
    ASSERT_EQ(arena.HordeSize(), 4);
    EXPECT_NEAR(arena.Horde()[3]->Position().x, 3, 0.1f);
    // He has flown from the top past the hero's place at 0, keeping to his column.
    EXPECT_LT(arena.Horde()[3]->Position().z, -5);
}

TEST(FlockEnemyPhase, LeavesTimeToStepAsideOnANarrowScreenToo) {
    TestArena arena;
    Screen::SetSize({500, 2000});
    arena.Play(
        Only("Flock", k_one + R"("EnemyIndex": 1, "Duration": 1, "SpawnInterval": 9, "OriginPoints": ["Left"])"));
    // The lane has been gone for 0.2 s. On a screen this narrow the edge of the view is close to
    // the hero, and still the enemy must not have reached him.
    arena.RunSeconds(1.2f);
    ASSERT_EQ(arena.HordeSize(), 1);
    EXPECT_GT(Distance(arena.Horde()[0]->Position(), arena.Hero->GetTransform().Position()), 1);
}

TEST(FlockEnemyPhase, AndItsLaneAreOnlyWhatLiesWithinTheWalls) {
    struct Case {
        std::string Walls;
        int Members;
        float LeftLine;
    };
    // The walls are half sizes. With 2 along x, the column at 3 falls away and the left line moves
    // to 0 + 0.5. With 2 along z, the top itself lies outside, so neither enemies nor a lane may
    // appear.
    const Case cases[] = {{"50, 10, 50", 4, 3.5f}, {"2, 10, 50", 2, 0.5f}, {"50, 10, 2", 0, 0}};
    for (const Case& test : cases) {
        SCOPED_TRACE(test.Walls);
        TestArena arena;
        arena.Play(R"("ArenaType": { "$type": "ConfinedArenaTypeData", "EnvironmentBounds": [0, 0, 0, )" + test.Walls +
                   "] }, " + Only("Flock", R"("EnemyIndex": 1, "Duration": 1, "SpawnInterval": 9,
                       "ShouldBeCulled": false, "OriginPoints": ["Top"],
                       "Shape": { "$type": "SquareShapeData", "EnemiesCount": 4, "Spacing": [3, 3] })"));
        arena.RunSeconds(0.5f);

        EXPECT_EQ(arena.HordeSize(), test.Members);
        const Ref lane = Scenes::FindComponent<FlockLane>();
        ASSERT_EQ(static_cast<bool>(lane), test.Members > 0);
        // Without a lane there are no lines to measure, so LeftLine has no meaning in that case.
        if (!lane) continue;
        EXPECT_NEAR(lane->GetObject().FindChild("Left")->GetTransform().Position().x, test.LeftLine, 0.01f);
    }
}

TEST(FlockEnemyPhase, ComesFromAnotherSideWhereOneLiesBeyondAWall) {
    // The first walls end at z = -200 + 202 = 2, which puts the top outside. The second end at x =
    // 4 on either side, which puts the left outside.
    for (const std::string type : {R"("ConfinedArenaTypeData", "EnvironmentBounds": [0, 0, -200, 50, 10, 202])",
                                   R"("VerticalArenaTypeData", "EnvironmentBounds": [0, 0, 0, 4, 10, 0])"}) {
        SCOPED_TRACE(type);
        TestArena arena;
        arena.Play(R"("ArenaType": { "$type": )" + type + "}, " +
                   Only("Flock", k_one + R"("EnemyIndex": 1, "Duration": 0.95, "SpawnInterval": 0.09,
                                            "ShouldBeCulled": false, "OriginPoints": ["Top", "Left", "Bottom"])"));
        arena.RunSeconds(1);
        // All ten must come, so a blocked side has to be replaced and not skipped. If the three
        // sides are drawn evenly, ten draws miss the blocked one in about 2% of runs.
        EXPECT_EQ(arena.HordeSize(), 10);
    }
}

TEST(EnemyPhases, WhoeverIsBornInViewRisesFirst) {
    TestArena arena;
    arena.Play(R"("Sequence": [{ "Spawns": [
        { "$type": "SingleEnemyPhaseData", "PositionSourceType": "World", "Position": [3, 0, 0] },
        { "$type": "SingleEnemyPhaseData", "PositionSourceType": "World", "Position": [25, 0, 0] }] }])");
    // Compared as a difference later on, so other targets on the field do not matter.
    const auto countTargets = [&] { return arena.Combat->Targets().Count(); };
    arena.RunSeconds(0.2f);
    EXPECT_EQ(arena.HordeSize(), 2);
    // Both enemies exist by now, but the one at 3, which is in view, is still rising and cannot be
    // targeted. The one at 25 is out of view and counts at once.
    const int early = countTargets();
    arena.RunSeconds(0.6f);
    EXPECT_EQ(countTargets(), early + 1);
}

TEST(SingleEnemyPhase, FindsItsPlace) {
    TestArena arena;
    arena.Add<TransformSlot>("Gate").GetTransform().SetPosition({-7, 0, 2});
    arena.Play(R"("Sequence": [{ "Spawns": [
        { "$type": "SingleEnemyPhaseData", "Offset": [0, 0, 3] },
        { "$type": "SingleEnemyPhaseData", "PositionSourceType": "World", "Position": [0, 0, -9] },
        { "$type": "SingleEnemyPhaseData", "PositionSourceType": "Slot", "SlotId": "Gate" },
        { "$type": "SingleEnemyPhaseData", "PositionSourceType": "Slot", "SlotId": "Nowhere" }] }])");
    // Announced after Play but before the first step, which is when the phase looks for its slot.
    arena.ExpectError("No slot with id: Nowhere, getting random offset!");
    // Moved before anybody is spawned: the offset is measured from the hero's new place, while the
    // world position and the slot stay where they are.
    arena.MoveHero({30, 0, 0});
    arena.RunSeconds(1);

    const auto horde = arena.Horde();
    ASSERT_EQ(horde.size(), 4u);
    EXPECT_EQ(horde[0]->Position(), Vector3(30, 0, 3));
    EXPECT_EQ(horde[1]->Position(), Vector3(0, 0, -9));
    EXPECT_EQ(horde[2]->Position(), Vector3(-7, 0, 2));
    // The fallback is random, so no exact place can be expected. The product asks for the same
    // sign on both axes and for at least 5 m along one of them.
    EXPECT_GE(horde[3]->Position().x * horde[3]->Position().z, 25);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::GameplaySequencing
