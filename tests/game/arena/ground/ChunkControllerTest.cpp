/*
 * Tests how the ground is laid from chunk templates and how it answers questions about free
 * places. Ground fills in a chunk set and a grid; Lay hands data to ChunkControllerBuilder and
 * runs frames, so the chunks near the hero exist when it returns. A test changes templates or data
 * before that call, then moves the hero or queries the controller. ActionBook stands in for the
 * action service and shows, through the places it holds, which chunks are active.
 */
#include <set>

#include "engine/assets/Assets.h"
#include "engine/base/Errors.h"
#include "engine/physics/Collider.h"
#include "game/arena/ground/ArenaTypeData.h"
#include "game/arena/ground/ChunkControllerBuilder.h"
#include "game/arena/ground/ISquadActionService.h"
#include "game/arena/ground/RandomChunkController.h"
#include "game/arena/ground/Types.h"
#include "tests/support/TestWorld.h"

namespace Veskar::Mirel::Game::ChunkSystem {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

/// Knows the places at which an action stands.
struct ActionBook : ISquadActionService {
    std::vector<Vector3> Places;

    void RequestSpawn(std::span<const Ref<ActionSlot>> slots) override {
        for (const auto& slot : slots) Places.push_back(slot->GetTransform().Position());
    }
    // The slot must still be in play and at the very position it was recorded with. A chunk
    // therefore has to withdraw its actions before its copy is switched off or moved elsewhere.
    void RequestRemove(std::span<const Ref<ActionSlot>> slots) override {
        for (const auto& slot : slots) {
            EXPECT_TRUE(slot->IsInPlay());
            EXPECT_EQ(std::erase(Places, slot->GetTransform().Position()), 1u);
        }
    }
};

/// Chunks of 10 by 10 metres. `rocky` has a rock at (2, 0, 2), an action at (1, 0, 0) and squad slots at x = -4 and 4.
struct Ground : testing::Test {
    Ground() {
        SceneObject& root = rocky.GetObject();
        Place<SphereCollider>(root, {2, 0, 2}).SetRadius(1);
        Place<ActionSlot>(root, {1, 0, 0});
        Place<SquadSpawnSlot>(root, {-4, 0, 0});
        Place<SquadSpawnSlot>(root, {4, 0, 0});

        // The errors about the chunk set name it "Shore".
        chunks.SetName("Shore");
        chunks.Chunks = {&rocky};
        chunks.ChunksWithNoProps = {&NewTemplate("Bare")};
        chunks.ChunkWidth = chunks.ChunkHeight = 10;
        grid.ChunkData = &chunks;
        grid.WorldWidth = grid.WorldHeight = 20;
        // With chunks 10 apart and a reach of 6, a hero on a chunk's centre activates that one
        // alone, while one halfway between two, 5 from both, activates both.
        grid.ChunkActivationDistance = 6;
        grid.LocalChunkMapSize = 20;
        grid.PlayerMovementToleranceToTriggerActivationChecks = 1;
        grid.PlayerMovementToleranceToTriggerLocalChunkMapCreation = 5;
    }

    // The template is created off stage, so it doesn't count as ground itself. `templates` owns
    // it, and the returned reference stays valid as the vector grows because the objects are held
    // by pointer.
    Chunk& NewTemplate(std::string name, ChunkPathConnections paths = {}) {
        Chunk& chunk = templates.emplace_back(SceneObject::CreateOffStage(std::move(name)))->AddComponent<Chunk>();
        chunk.SetConnections(paths);
        return chunk;
    }

    // Puts the component on a child of its own, so `position` is relative to the parent.
    template <class T>
    T& Place(SceneObject& parent, Vector3 position) {
        SceneObject& child = parent.AddChild("Part");
        child.GetTransform().SetLocalPosition(position);
        return child.AddComponent<T>();
    }

    ChunkController& Lay(const IChunkControllerData& data) {
        ChunkController& controller = ChunkControllerBuilder(&hero, &actions).Build(&data);
        world.RunFrames();
        return controller;
    }
    // The cast holds because `grid` is the data type for which the builder makes a
    // RandomChunkController.
    RandomChunkController& LayGrid() { return static_cast<RandomChunkController&>(Lay(grid)); }

    // The frames are needed for the controller to notice the new position.
    void MoveHero(Vector3 to) {
        hero.SetPosition(to);
        world.RunFrames();
    }

    TestWorld world{{.Registrations = {RegisterGroundTypes}}};
    // Must stand before `rocky`, whose initialiser already adds to it.
    std::vector<std::unique_ptr<SceneObject>> templates;
    Chunk& rocky = NewTemplate("Rocky");
    Transform& hero = SceneObject::Create("Hero").GetTransform();
    ActionBook actions;
    ChunkData chunks;
    RandomChunkControllerData grid;
};

TEST_F(Ground, GridHasOneMoreRowThanItsHeightAndTheStartChunkInItsMiddle) {
    chunks.HasDesignatedStartChunks = true;
    chunks.DesignatedStartingAreaChunks = {&NewTemplate("Start")};
    grid.WorldWidth = 3;
    grid.WorldHeight = 2;

    const auto& cells = LayGrid().AllChunkReferences();
    // Three columns of 2 + 1 rows. Cells run down a column before going on to the next, so index 4
    // is column 1, row 1: x = -15 + 10 and z = 10 - 10. It's also the middle of the nine and gets
    // the start chunk.
    ASSERT_EQ(cells.size(), 9u);
    EXPECT_EQ(cells[0].Position(), Vector3(-15, 0, 10));
    EXPECT_EQ(cells[4].Position(), Vector3(-5, 0, 0));
    for (std::size_t index = 0; index < cells.size(); ++index)
        EXPECT_EQ(cells[index].GetTemplate().Name(), index == 4 ? "Start" : "Rocky");
}

TEST_F(Ground, PathsMeetTheirNeighboursAndRunOnIntoTheNextColumn) {
    chunks.Chunks.clear();
    // The four bits give all 16 combinations of paths, so there is a fitting chunk for whatever
    // the neighbours ask.
    for (int bits = 0; bits < 16; ++bits) {
        const ChunkPathConnections paths{(bits & 1) != 0, (bits & 2) != 0, (bits & 4) != 0, (bits & 8) != 0};
        chunks.Chunks.emplace_back(&NewTemplate(std::to_string(bits), paths));
    }
    // The same set serves as chunks without props, so no template lacks a counterpart.
    chunks.ChunksWithNoProps = chunks.Chunks;

    const auto& cells = LayGrid().AllChunkReferences();
    const auto paths = [&](std::size_t index) { return cells[index].GetTemplate().Connections(); };
    const std::size_t rows = grid.WorldHeight + 1;
    for (std::size_t index = 1; index < cells.size(); ++index) {
        // Holds across column ends too: with 21 rows, cell 21 is the top of the second column and
        // still meets the bottom of cell 20.
        EXPECT_EQ(paths(index).pathOnTop, paths(index - 1).pathOnBottom);
        // The first column has nothing to its left and must have no path there. The index check
        // also keeps the unsigned subtraction from wrapping; cell 25, for one, is compared with
        // cell 4.
        EXPECT_EQ(paths(index).pathOnLeft, index >= rows && paths(index - rows).pathOnRight);
    }
}

TEST_F(Ground, ChunksThatDoNotFitAreReportedAndLaidAllTheSame) {
    // The only chunk now has a path at the bottom and none on top, so nothing fits below it. Bare
    // has no path, so Rocky lacks a counterpart without props as well.
    rocky.SetConnections({.pathOnBottom = true});
    grid.WorldWidth = grid.WorldHeight = 2;
    world.ExpectError("Shore: no chunk has Connection Top: True and Connection Left: False");
    world.ExpectError("matching connections for 'Rocky' -> B:True L:False R:False T:False");

    RandomChunkController& ground = LayGrid();
    // The errors don't stop the laying: 2 columns of 3 rows are all filled.
    EXPECT_EQ(ground.AllChunkReferences().size(), 6u);
    EXPECT_EQ(ground.GetEmptyChunk(0), Vector3());
    // With no matching chunk to swap in, the copy under the hero is still Rocky after the request.
    EXPECT_EQ(ground.GetObject().Child(0).Name(), "Rocky");
}

TEST_F(Ground, ValidationNamesWhatTheDataLacks) {
    EXPECT_TRUE(chunks.CheckValidation());

    chunks.HasDesignatedStartChunks = true;
    // Start has a path on top, while Rocky and Bare have none.
    chunks.DesignatedStartingAreaChunks = {&NewTemplate("Start", {.pathOnTop = true})};
    world.ExpectError("ChunkData error: 'Shore'");
    world.ExpectError("Cannot find a Starting Chunk");
    EXPECT_FALSE(chunks.CheckValidation());
    EXPECT_EQ(world.CountLogged("Cannot find a Starting Chunk"), 3);
}

TEST(ChunkData, IsValidatedWhenItIsLoaded) {
    TestWorld world{{.Registrations = {RegisterGroundTypes}}};
    Assets::AddFile("Plain.json", R"({ "Name": "Plain", "Components": [{ "$type": "Chunk" }] })");
    Assets::AddFile("Lane.json", R"({ "Name": "Lane",
                                      "Components": [{ "$type": "Chunk", "Connections": { "pathOnBottom": true } }] })");
    // Only the entry in Chunks varies. The set is loaded even when its validation logs errors.
    const auto load = [](const std::string& chunk) {
        Assets::AddFile(chunk + "s.json", R"({ "$type": "ChunkData", "ChunksWithNoProps": ["@Plain"],
            "HasDesignatedStartChunks": true, "DesignatedStartingAreaChunks": ["@Plain"], "Chunks": ["@)" +
                                              chunk + R"("] })");
        EXPECT_TRUE(Assets::Load<ChunkData>(chunk + "s"));
    };
    load("Plain");
    EXPECT_EQ(world.CountLogged("Cannot find"), 0);

    // Lane has a path at the bottom, but Plain, without any, is both the only chunk without props
    // and the only start chunk. Both errors are announced first because they come during the load.
    world.ExpectError("matching connections for 'Lane'");
    world.ExpectError("Cannot find a Starting Chunk");
    load("Lane");
}

TEST_F(Ground, ChunksAndTheirActionsFollowTheHeroAndCopiesAreUsedAgain) {
    const SceneObject& ground = LayGrid().GetObject();
    EXPECT_THAT(actions.Places, ElementsAre(Vector3(1, 0, 0)));

    std::set<const SceneObject*> copies;
    // Steps of 2 m pass nine chunks, from x = 0 to 80. At most two are in reach at once, so two
    // copies are enough for the whole way.
    for (float x = 0; x <= 80; x += 2) {
        MoveHero({x, 0, 0});
        for (const SceneObject* copy : ground.Children()) copies.insert(copy);
    }
    EXPECT_THAT(actions.Places, ElementsAre(Vector3(81, 0, 0)));
    EXPECT_EQ(copies.size(), 2u);

    // A jump far off must also withdraw the action at 81, not just add the new one.
    MoveHero({-70, 0, 50});
    EXPECT_THAT(actions.Places, ElementsAre(Vector3(-69, 0, 50)));
}

TEST_F(Ground, ClearingTakesTheNearestChunkWithPropsThatIsFarEnough) {
    ChunkController& ground = LayGrid();
    EXPECT_EQ(ground.GetEmptyChunk(10), Vector3(10, 0, 0));  // the last of four that are as near
    // The chunk at (10, 0, 0) has lost its props by now and is passed over, so the last of the
    // remaining three is taken.
    EXPECT_EQ(ground.GetEmptyChunk(10), Vector3(0, 0, -10));
    EXPECT_EQ(ground.GetEmptyChunk(50).Length(), 50);  // beyond the local map

    // A distance of 0 allows the chunk under the hero. Its copy is exchanged at once and its
    // action withdrawn.
    EXPECT_EQ(ground.GetEmptyChunk(0), Vector3());
    EXPECT_EQ(ground.GetObject().Child(0).Name(), "Bare");
    EXPECT_THAT(actions.Places, IsEmpty());

    MoveHero({10, 0, 0});
    // This chunk was cleared while out of reach, and that is remembered when it becomes active.
    EXPECT_EQ(ground.GetObject().Child(0).Name(), "Bare");
    // The rock would be at exactly this spot, but a bare chunk has none, so the drop stays.
    EXPECT_EQ(ground.ValidateDropSpawnAgainstChunk({12, 0, 2}, 0.5f, nullptr), Vector3(12, 0, 2));

    // The grid is only 20 chunks of 10 m wide, so nothing lies 1000 m away. The answer is then the
    // zero vector along with an error.
    world.ExpectError("Failed to find valid empty chunk");
    EXPECT_EQ(ground.GetEmptyChunk(1000), Vector3());
}

TEST_F(Ground, PropsCoverTheirColliderAndAMarginButTheFloorCoversNothing) {
    // This collider sits on the chunk's root and spans all of it. If it counted as a prop, no
    // point would be free.
    rocky.GetObject().AddComponent<BoxCollider>().SetSize({10, 1, 10});
    auto& box = Place<BoxCollider>(rocky.GetObject(), {-3, 0, -3});
    box.GetTransform().SetLocalScale({2, 1, 1});
    Place<CapsuleCollider>(box.GetObject(), {3, 0, 0});  // at (3, 0, -3)

    // The rock covers its radius of 1 plus the margin of 0.5, limit included: 3.5 is taken, 3.6 is
    // free. The scaled box reaches 0.75 plus 0.5 from x = -3, so -1.75 is taken and -1.7 free. The
    // last point is only 0.9 from the capsule's centre.
    const std::pair<Vector3, bool> cases[] = {{{0, 0, 0}, true},        {{3.5f, 0, 2}, false},  {{3.6f, 0, 2}, true},
                                              {{-1.75f, 0, -3}, false}, {{-1.7f, 0, -3}, true}, {{3, 0, -2.1f}, false}};
    for (const auto& [point, isFree] : cases)
        EXPECT_EQ(rocky.IsValidSpawnPositionWithinChunk(point, 0.5f), isFree) << point.x << ", " << point.z;
}

TEST_F(Ground, DropsLeavePropsAndBeaconsTakeTheNearestFreeSlot) {
    ChunkController& ground = LayGrid();
    EXPECT_EQ(ground.ValidateDropSpawnAgainstChunk({48, 0, 0}, 0.5f, nullptr), Vector3(48, 0, 0));
    // This would be a rock if the grid went that far. Where there is no chunk, the suggestion is
    // returned unchanged.
    EXPECT_EQ(ground.ValidateDropSpawnAgainstChunk({902, 0, 2}, 0.5f, nullptr), Vector3(902, 0, 2));
    // The chunk at 50 is out of the hero's reach, yet its rock is respected. The new place keeps
    // 1.5 m from the rock's centre and stays within 5 m of the chunk's.
    const Vector3 moved = ground.ValidateDropSpawnAgainstChunk({52, 0, 2}, 0.5f, nullptr);
    EXPECT_GT(Distance(moved, {52, 0, 2}), 1.5f);
    EXPECT_LE(Distance(moved, {50, 0, 0}), 5);

    // The slots of this chunk lie at x = 46 and 54, and distance is measured from the origin. A
    // slot must be farther than `minDistance`, so 46 rules out the first and 54 both, which gives
    // the zero vector. A taken place 1 m from a slot blocks it too.
    const auto slot = [&](float minDistance, std::vector<Vector3> taken) {
        return ground.GetPositionForSquadSpawn({}, {50, 0, 0}, minDistance, taken);
    };
    EXPECT_EQ(slot(0, {}), Vector3(46, 0, 0));
    EXPECT_EQ(slot(46, {}), Vector3(54, 0, 0));
    EXPECT_EQ(slot(0, {{46, 0, 1}}), Vector3(54, 0, 0));
    EXPECT_EQ(slot(54, {}), Vector3());
}

TEST_F(Ground, AMovedAndTurnedGridStillLiesUnderTheHero) {
    grid.ChunkRootOffset = {103, 0, 0};
    grid.WorldRotation = {0, 90, 0};
    hero.SetPosition({103, 0, 0});
    ChunkController& ground = LayGrid();

    ASSERT_EQ(actions.Places.size(), 1u);
    // The quarter turn about y carries the action from (1, 0, 0) to (0, 0, -1) before the offset
    // is added. The slots likewise end up at z = 46 and 54.
    EXPECT_LT(Distance(actions.Places[0], {103, 0, -1}), 0.01f);
    EXPECT_LT(Distance(ground.GetPositionForSquadSpawn({103, 0, 0}, {103, 0, 50}, 0, {}), {103, 0, 46}), 0.01f);
}

TEST_F(Ground, AGroupMakesEachChunkOnceAndCannotClearIt) {
    GroupChunkControllerData group;
    group.ChunkSize = {10, 10};
    group.ChunkActivationDistance = 6;
    group.GroupChunks = {{&rocky, {0, 0, 0}}, {&rocky, {10, 0, 0}}};
    ChunkController& ground = Lay(group);

    // The second chunk is out of reach and not made yet. Its rock is avoided all the same, but its
    // squad slots can't be had until it exists.
    EXPECT_GT(Distance(ground.ValidateDropSpawnAgainstChunk({12, 0, 2}, 0.5f, nullptr), {12, 0, 2}), 1.5f);
    EXPECT_EQ(ground.GetPositionForSquadSpawn({}, {10, 0, 0}, 0, {}), Vector3());

    // Leaving and returning must bring back the copy already made, so there are still two children
    // and only the near chunk's action stands.
    for (const float x : {10.f, 0.f, 10.f}) MoveHero({x, 0, 0});
    EXPECT_EQ(ground.GetObject().ChildCount(), 2);
    EXPECT_THAT(actions.Places, ElementsAre(Vector3(11, 0, 0)));
    EXPECT_EQ(ground.GetPositionForSquadSpawn({}, {10, 0, 0}, 0, {}), Vector3(6, 0, 0));

    world.ExpectError("Unable to find InstancedChunkReference");
    // Squad slots are asked for by a chunk's position, and (5, 0, 0) is that of neither chunk.
    EXPECT_EQ(ground.GetPositionForSquadSpawn({}, {5, 0, 0}, 0, {}), Vector3());
    world.ExpectWarning("Trying to set an instanced chunk to use no props.");
    // The chunk under the hero is still returned, with a warning in place of a copy without props.
    EXPECT_EQ(ground.GetEmptyChunk(0), Vector3(10, 0, 0));
}

TEST_F(Ground, ASingleChunkKeepsItsDropsWithinTheArena) {
    SingleChunkControllerData single;
    single.Chunk = &rocky;
    single.ChunkWidth = single.ChunkHeight = 100;
    single.ChunkRootOffset = {0, 0, 20};
    ConfinedArenaTypeData arena;
    // The walls stand at x = -4 and 4 and at z = 18 and 22, so the rock at (2, 0, 22) lies right
    // on the edge.
    arena.EnvironmentBounds = Bounds::FromSize({0, 0, 20}, {8, 10, 4});
    ChunkController& ground = Lay(single);

    EXPECT_THAT(actions.Places, ElementsAre(Vector3(1, 0, 20)));
    EXPECT_EQ(ground.GetPositionForSquadSpawn({1, 0, 0}, {}, 0, {}), Vector3(4, 0, 20));
    EXPECT_EQ(ground.ValidateDropSpawnAgainstChunk({-3, 2, 19}, 0.5f, &arena), Vector3(-3, 2, 19)) << "a free place";
    // The second point is left at the origin, which is outside because z = 0 is below 18.
    const Vector3 onTheRock{2, 0, 22}, beyondTheWall;
    for (int drop = 0; drop < 20; ++drop) {
        for (const Vector3 suggested : {onTheRock, beyondTheWall}) {
            const Vector3 place = ground.ValidateDropSpawnAgainstChunk(suggested, 0.5f, &arena);
            // A replacement has to meet both rules together: within the walls, and clear of the
            // rock by its radius plus the margin.
            EXPECT_TRUE(arena.EnvironmentBounds.Contains(place));
            EXPECT_GT(Distance(place, onTheRock), 1.5f);
        }
    }
}

TEST_F(Ground, UnknownDataBuildsNothing) {
    const ChunkControllerBuilder builder(&hero, nullptr);
    const CustomChunkControllerData unknown;
    // A data type the builder doesn't know and a null pointer are refused with the same error.
    EXPECT_THROW(builder.Build(&unknown), ArgumentOutOfRangeError);
    EXPECT_THROW(builder.Build(nullptr), ArgumentOutOfRangeError);
}

}  // namespace
}  // namespace Veskar::Mirel::Game::ChunkSystem
